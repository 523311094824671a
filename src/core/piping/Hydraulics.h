#pragma once

// Flow in pipes. The units are gpm for flow rates, ft for lengths, inches for inner diameters, ft/s for velocities,
// lb/ft³ for densities and lbf·s/ft² for viscosities.
//
// A resistance coefficient K gives the pressure loss of a pipe: loss in lbf/ft² = K * (flow in ft³/s)². The
// coefficients of pipes in series add up.

double CalculateVelocity(double flowRate, double diameter); // returns 0 if the diameter is 0
double CalculateReynoldsNumber(double density, double velocity, double diameter, double viscosity);

// Returns the Darcy friction factor of a smooth pipe, or 0 if the Reynolds number is 0.
double CalculateDarcyFrictionFactor(double reynoldsNumber);
// Returns the resistance coefficient of a pipe.
double pressureLossPerSquaredFlow(double reynoldsNumber, double lengthInFeet, double diameterInInches, double density);

// Returns the pressure drop in ft of water, even if the pipe has another fluid.
double CalculatePressureDropFromCoefficient(double coefficient, double flowRate);

// Pipes that lie side by side, so that the flow divides among them. All have the same pressure drop. So the flow in
// each branch is proportional to 1/√K, where K is its resistance coefficient.
class ParallelBranches
{
public:
    void add(double coefficient);

    // Returns the resistance coefficient of all branches together, or 0 without branches.
    double resistance() const;

    // Returns the resistance of all branches together under another assumption: that losses grow in proportion to the
    // flow, not to its square. It serves to estimate the flows in a reverse-return header.
    double linearResistance() const;

    // Returns which share of the whole flow goes through a branch with this coefficient: 0 to 1.
    double share(double coefficient) const;

private:
    double m_conductance = 0, m_linearConductance = 0;
};
