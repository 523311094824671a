#pragma once

// Flow in pipes, in gpm, inches of inner diameter, ft/s, lb/ft³ and lbf·s/ft².
//
// A resistance coefficient K gives the loss in lbf/ft² as K times the square of the flow in ft³/s. Coefficients in
// series add up.

double CalculateVelocity(double flowRate, double diameter); // 0 without a diameter
double CalculateReynoldsNumber(double density, double velocity, double diameter, double viscosity);
double CalculateFrictionFactor(double reynoldsNumber); // Darcy's, of a smooth pipe; 0 in still fluid
double CalculatePipeResistanceCoefficient(double reynoldsNumber, double length, double diameter, double density);
double CalculatePressureDropFromCoefficient(double coefficient, double flowRate); // ft of water, whatever the fluid

// Branches side by side lose the same head, so each carries flow in proportion to 1/√K.
class ParallelBranches
{
public:
    void add(double coefficient);
    double coefficient() const;             // of them all; 0 without a branch
    double linearCoefficient() const;       // likewise, as if losses grew in proportion to the flow
    double share(double coefficient) const; // of the flow, for one of the branches

private:
    double m_conductance = 0, m_linearConductance = 0;
};
