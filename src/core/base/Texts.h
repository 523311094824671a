#pragma once

#include <QString>
#include <functional>

// Every text the program shows comes from the UI-text library by its number.
// The program names the source at start, a test may set a table.
namespace modResource {

QString GetResString(int id);
void setTextSource(std::function<QString(int)> source); // throws for an id it lacks

}
