#pragma once

#include "PipingNetwork.h"

enum ModuleKind : int { ghxModule, manifold, ultraManifold };
inline constexpr std::array moduleKinds{ghxModule, manifold, ultraManifold};

enum ReturnType : int { reverseReturn, directReturn };

inline constexpr int twoInchPipe = 7, threeInchPipe = 9, fourInchPipe = 11; // see PipeSizes.h for other sizes

// The settings from which a module is built: a group of piping elements that the user adds in one step. The dialog for
// a new module starts with a preset. Lengths are in ft.
struct ModuleSettings {
    ReturnType returnType = reverseReturn; // not used for manifolds, but their pages show it
    int sectionOutletNumber = 8;           // the number of circuits in a GHX module, or of sections in a manifold
    double sectionOutletSeparation = 20, sectionOutletExtraSeparation = 0;
    int sectionOutletPipeSize = twoInchPipe, sectionOutletPipeType = pipeSDR11;
    // The length, size and type of the runout, the pipes that lead to the module.
    double leadPipeDistance = 200, leadPipeExtraDistance = 0;
    int leadPipeSize = twoInchPipe, leadPipeType = pipeSDR11;

    // The following settings are used only for GHX modules. Circuits in series form one loop between the supply header
    // and the return header. If they lie in several rows, a pipe pair leads from each row to the next.
    int circuitPipeSize = oneInchPipe, circuitPipeType = pipeSDR11;
    double oneWayCircuitLength = 300, oneWayCircuitExtraLength = 0;
    int circuitsPerParallelLoop = 1; // how many circuits in series form a loop
    int circuitsPerOneWayLength = 1; // how many circuits lie in each row

    bool operator==(const ModuleSettings &) const = default;
};

using ModulePresets = std::array<ModuleSettings, moduleKinds.size()>;
inline constexpr ModulePresets standardModulePresets{{
    {},
    {.returnType = directReturn, .sectionOutletNumber = 5, .sectionOutletSeparation = 6, .leadPipeSize = threeInchPipe},
    {.returnType = directReturn,
     .sectionOutletNumber = 5,
     .sectionOutletSeparation = 6,
     .sectionOutletPipeSize = threeInchPipe,
     .leadPipeSize = fourInchPipe},
}};

QString moduleKindName(ModuleKind);

// Returns the name for a new group, such as "GHX Module #01", with the first number that isn't used yet.
QString freeGroupName(const PipingNetwork &, ModuleKind);

// Returns the elements of a new module. The first one is the runout. The sections of the header or manifold follow,
// each one below the section before. In a GHX module, circuits are connected to the runout and to each section.
PipingBranch buildModule(ModuleKind, const ModuleSettings &, const QString &groupName);
