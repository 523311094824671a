#pragma once

class Korvane;

void connectHelpCommands(Korvane &shell); // sets what the menus Tables and Help do
