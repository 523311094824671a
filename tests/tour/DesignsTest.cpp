#include "Tour.h"

#include <QAction>

TEST_F(Tour, BoreholeDesign)
{
    openDesign("Harbour Office.kvn");
    seeDesign("office");
}

TEST_F(Tour, EnergyPiles)
{
    korvane.command("mnuEnergyPile")->trigger();
    openDesign("Harbour Office.kvn");
    see("piles");
}
