#pragma once

// Flow in pipes. The units are gpm for flow rates, inches for inner diameters, ft/s for velocities, lb/ft³ for
// densities and lbf·s/ft² for viscosities.
//
// A resistance coefficient K gives the pressure loss of a pipe: loss in lbf/ft² = K * (flow in ft³/s)². The
// coefficients of pipes in series add up.

double CalculateVelocity(double flowRate, double diameter); // 0 if the diameter is 0
double CalculateReynoldsNumber(double density, double velocity, double diameter, double viscosity);
double CalculateFrictionFactor(double reynoldsNumber); // Darcy friction factor of a smooth pipe; 0 without flow
double CalculatePipeResistanceCoefficient(double reynoldsNumber, double length, double diameter, double density);
double CalculatePressureDropFromCoefficient(double coefficient, double flowRate); // ft of water, whatever the fluid

// Parallel branches have the same head loss, so each one carries a flow in proportion to 1/√K.
class ParallelBranches
{
public:
    void add(double coefficient);

    // Returns the resistance coefficient of all branches together, or 0 without branches.
    double coefficient() const;

    // Returns the same under the assumption that losses grow in proportion to the flow, not to its square.
    double linearCoefficient() const;

    // Returns the share of the whole flow that a branch with this coefficient carries.
    double share(double coefficient) const;

private:
    double m_conductance = 0, m_linearConductance = 0;
};
