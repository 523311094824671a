/*
 * Fills two linked lists from a private copy of the catalogue, so that a position in a list is
 * also the index in the catalogue. When the user picks a manufacturer, its series are listed
 * before picked() is emitted.
 */
#include "SeriesChoice.h"

#include "ui/base/Form.h"

#include <QComboBox>

SeriesChoice::SeriesChoice(const QString &makerName, const QString &seriesName, QObject *parent)
    : QObject(parent), maker(listBox(makerName)), series(listBox(seriesName))
{
    // Qt emits activated() only for a choice by the user, so show() can select entries without
    // causing picked().
    connect(maker, &QComboBox::activated, this, [this] {
        listSeries(0);
        emit picked();
    });
    connect(series, &QComboBox::activated, this, &SeriesChoice::picked);
}

void SeriesChoice::show(const Catalogue &catalogue, std::optional<SeriesPlace> place)
{
    if (m_catalogue != catalogue) {
        m_catalogue = catalogue;
        maker->clear();
        for (const CatalogueManufacturer &entry : catalogue)
            maker->addItem(entry.mfgInfo.mfgName);
    }
    const SeriesPlace chosen = place.value_or(SeriesPlace{.maker = 0, .series = 0});
    maker->setCurrentIndex(chosen.maker);
    listSeries(chosen.series);
}

std::optional<SeriesPlace> SeriesChoice::place() const
{
    if (maker->currentIndex() < 0 || series->currentIndex() < 0)
        return {};
    return SeriesPlace{maker->currentIndex(), series->currentIndex()};
}

void SeriesChoice::listSeries(int chosen)
{
    series->clear();
    if (maker->currentIndex() < 0)
        return;
    for (const PumpSeriesInfo &entry : m_catalogue[maker->currentIndex()].seriesInfo)
        series->addItem(entry.seriesName);
    // The limit also covers a manufacturer without series: min(0, -1) selects -1, which is no
    // entry, and place() then returns nothing.
    series->setCurrentIndex(std::min(chosen, series->count() - 1));
}
