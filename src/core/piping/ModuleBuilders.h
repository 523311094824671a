#pragma once

#include "PipingNetwork.h"

enum ModuleKind : int { ghxModule, manifold, ultraManifold };
inline constexpr std::array moduleKinds{ghxModule, manifold, ultraManifold};

enum ReturnType : int { reverseReturn, directReturn };

// The settings from which a module is built. The dialog for a new module starts with a preset. Lengths are in ft.
struct ModuleSettings {
    ReturnType returnType = reverseReturn; // not used for manifolds
    int sectionOutletNumber = 8;           // circuits of a GHX module, sections of a manifold
    double sectionOutletSeparation = 20, sectionOutletExtraSeparation = 0;
    int sectionOutletPipeSize = 7, sectionOutletPipeType = 1;
    double leadPipeDistance = 200, leadPipeExtraDistance = 0; // of the runout
    int leadPipeSize = 7, leadPipeType = 1;

    // The following settings are used only for GHX modules. Several circuits can form one loop, in series between
    // the supply and the return header.
    int circuitPipeSize = 4, circuitPipeType = 1;
    double oneWayCircuitLength = 300, oneWayCircuitExtraLength = 0;
    int circuitsPerParallelLoop = 1; // number of circuits in series
    int circuitsPerOneWayLength = 1; // after this many circuits a pipe pair leads to the next ones

    bool operator==(const ModuleSettings &) const = default;
};

using ModulePresets = std::array<ModuleSettings, moduleKinds.size()>;
inline constexpr ModulePresets standardModulePresets{{
    {},
    {.returnType = directReturn, .sectionOutletNumber = 5, .sectionOutletSeparation = 6, .leadPipeSize = 9},
    {.returnType = directReturn, .sectionOutletNumber = 5, .sectionOutletSeparation = 6, .sectionOutletPipeSize = 9,
     .leadPipeSize = 11},
}};

QString moduleKindName(ModuleKind);

// Returns a name such as "GHX Module #01", with the first number that no group has.
QString freeGroupName(const PipingNetwork &, ModuleKind);

// Returns a runout with a chain of sections below it. In a GHX module each section's outlet also has its circuits.
PipingBranch buildModule(ModuleKind, const ModuleSettings &, const QString &groupName);
