#pragma once

// Controls of both loads windows and of Import Loads whose names have only a number.

// The loads of the design day.
inline constexpr const char *morningCooling = "LOGainsText(0)", *afternoonCooling = "LOGainsText(1)",
                            *morningHeating = "LOGainsText(4)", *afternoonHeating = "LOGainsText(5)";
inline constexpr const char *calculateHoursButton = "LOEqvHoursCommand(0)", *transferButton = "LOEqvHoursCommand(1)",
                            *monthlyLoadsButton = "LOEqvHoursCommand(2)";
// The monthly loads. Import Loads has only one side, for which it uses the names without a side.
inline constexpr const char *januaryTotal = "lblTotal(0)", *julyTotal = "lblTotal(6)", *octoberTotal = "lblTotal(9)",
                            *novemberTotal = "lblTotal(10)", *decemberTotal = "lblTotal(11)",
                            *yearTotal = "lblTotal(12)", *januaryHeatingTotal = "lblTotal(13)",
                            *julyHeatingTotal = "lblTotal(19)", *decemberHeatingTotal = "lblTotal(24)",
                            *januaryPeak = "lblPeak(0)", *julyPeak = "lblPeak(6)", *januaryHeatingPeak = "lblPeak(13)",
                            *julyHeatingPeak = "lblPeak(19)";
