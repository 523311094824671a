#pragma once

class Korvane;

void addHelpCommands(Korvane &shell); // adds the commands of the menus Tables and Help
