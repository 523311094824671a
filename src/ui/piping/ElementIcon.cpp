/*
 * Picks an icon from a table by the element's type and by whether pumpOf() finds a pump.
 */
#include "ElementIcon.h"

#include "core/piping/PumpLinks.h"

QIcon elementIcon(const PipingDocument &document, const QString &key)
{
    const auto plainAndWithPump = [](const QString &name) {
        return std::array{QIcon(":/icons/" + name + ".svg"), QIcon(":/icons/" + name + "-pump.svg")};
    };
    // The order must match the values of `unitType`, which index this table.
    static const std::array byType{plainAndWithPump("pipe-pair"), plainAndWithPump("circuit"),
                                   plainAndWithPump("reverse-return")};
    const PipingUnit *unit = document.network.find(key);
    return unit ? byType[size_t(unit->unitType)][pumpOf(document, key) != nullptr] : QIcon();
}
