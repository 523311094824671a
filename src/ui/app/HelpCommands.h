#pragma once

class Korvane;

void addHelpCommands(Korvane &shell); // the menus Tables and Help
