#pragma once

#include "PipingNetwork.h"

enum ModuleKind : int { ghxModule, manifold, ultraManifold };
inline constexpr std::array moduleKinds{ghxModule, manifold, ultraManifold};

enum ReturnType : int { reverseReturn, directReturn };

// What a module is built from: a preset, or what the builder's dialog made of one. Lengths in ft.
struct ModuleSettings {
    ReturnType returnType = reverseReturn; // a manifold ignores it
    int sectionOutletNumber = 8;           // the circuits of a GHX module, the sections of a manifold
    double sectionOutletSeparation = 20, sectionOutletExtraSeparation = 0;
    int sectionOutletPipeSize = 7, sectionOutletPipeType = 1;
    double leadPipeDistance = 200, leadPipeExtraDistance = 0; // the runout
    int leadPipeSize = 7, leadPipeType = 1;

    // Only a GHX module has these.
    int circuitPipeSize = 4, circuitPipeType = 1;
    double oneWayCircuitLength = 300, oneWayCircuitExtraLength = 0;
    int circuitsPerParallelLoop = 1; // in series between supply and return header
    int circuitsPerOneWayLength = 1; // of these, how many follow each other without a pipe pair between them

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
QString freeGroupName(const PipingNetwork &, ModuleKind); // "GHX Module #01", with the first number that is free

// A runout and the chain of sections below it; in a GHX module with the circuits at each outlet.
PipingBranch buildModule(ModuleKind, const ModuleSettings &, const QString &groupName);
