#include "SeriesForm.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Rows.h"

#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

using modResource::GetResString;

SeriesForm::SeriesForm()
    : SelectMfgCombo(listBox("SelectMfgCombo")), InsidePumpInfoPicture(new QWidget)
{
    setObjectName("PumpInfoPicture");

    // The boxes have a widget of their own, because startNewSeries() hides them until the user has chosen a
    // manufacturer in the list above.
    InsidePumpInfoPicture->setObjectName("InsidePumpInfoPicture");
    auto *inside = new QVBoxLayout(InsidePumpInfoPicture);
    inside->setContentsMargins(0, 0, 0, 0);
    auto *column = new PageColumn;
    inside->addWidget(column);
    addMakerBoxes(column);
    addSeriesBoxesAndButtons(column);

    auto *page = new PageColumn;
    Section *choice = page->section("PumpInfoFrame", GetResString(Text::PumpInformation));
    choice->wide(SelectMfgCombo);
    page->add(InsidePumpInfoPicture);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(16, 16, 16, 16);
    layout->addWidget(page);
    layout->addStretch();

    connect(SelectMfgCombo, &QComboBox::activated, this, &SeriesForm::SelectMfgCombo_Click);
}

void SeriesForm::addMakerBoxes(PageColumn *column)
{
    PumpManufacturerInfo &maker = m_entry.maker;
    Rows address(m_fields, column, "ManufacturerAddressFrame", Text::ManufacturerInformation);
    const auto addMaker = [&](Text caption, QString &value) {
        const QString name = elementName("ManufacturerAddressText", int(m_makerBoxes.size()));
        m_makerBoxes.append(address.text(name, GetResString(caption), &value).as<QLineEdit>());
    };
    addMaker(Text::RequiredManufacturerName, maker.mfgName);
    addMaker(Text::Street, maker.addressLine1);
    addMaker(Text::CityStateZip, maker.addressLine2);
    addMaker(Text::Country, maker.country);
    addMaker(Text::Phone, maker.phone);
}

// Adds the boxes for a series of heat pumps, and below them the buttons that finish or cancel the form.
void SeriesForm::addSeriesBoxesAndButtons(PageColumn *column)
{
    PumpSeriesInfo &series = m_entry.series;
    // The file name is stored without extension. Leaving its box removes an extension. So does leaving the box above
    // it, because the series that is being edited may already have a file name with an extension.
    const auto cutFileNameAtDot = [this] {
        m_entry.series.FileName = m_entry.series.FileName.section('.', 0, 0);
        m_fields.show();
    };
    Rows about(m_fields, column, "SeriesInfoFrame", Text::SeriesInformation);
    m_seriesName = about.text("SeriesInfoText(0)", GetResString(Text::RequiredSeriesName), &series.seriesName)
                       .onLeave(cutFileNameAtDot);
    about.text("SeriesInfoText(1)", GetResString(Text::RequiredFilename), &series.FileName).onLeave(cutFileNameAtDot);
    about.date("SeriesInfoDTPicker", GetResString(Text::EntryDate), &series.currentDate);
    ProceedCommand = button("ProceedCommand");
    connect(ProceedCommand, &QPushButton::clicked, this, [this] {
        settle(); // stores what the user is typing
        emit proceed();
    });
    about.section()->addButton(ProceedCommand);
    about.button("CancelCommand", Text::Cancel, [this] { emit cancelled(); });
}

void SeriesForm::listMakers(const Catalogue &catalogue)
{
    SelectMfgCombo->clear();
    SelectMfgCombo->addItems(
        {listEntry(GetResString(Text::SelectOrAddManufacturer)), listEntry(GetResString(Text::NewManufacturer))});
    m_makers.clear();
    for (const CatalogueManufacturer &maker : catalogue) {
        SelectMfgCombo->addItem(listEntry(maker.mfgInfo.mfgName));
        m_makers.push_back(maker.mfgInfo);
    }
}

void SeriesForm::startNewSeries(const Catalogue &catalogue)
{
    listMakers(catalogue);
    SelectMfgCombo->setEnabled(true);
    InsidePumpInfoPicture->hide();
    SelectMfgCombo->setFocus();
}

void SeriesForm::edit(const Catalogue &catalogue, SeriesPlace place)
{
    listMakers(catalogue);
    SelectMfgCombo->setCurrentIndex(firstMakerEntry + place.maker);
    SelectMfgCombo->setEnabled(false);
    const SeriesEntry open = entryAt(catalogue, place);
    showEntry(SeriesChange::EditSeries, open.maker, open.series);
}

void SeriesForm::SelectMfgCombo_Click()
{
    const int entry = SelectMfgCombo->currentIndex(), maker = entry - firstMakerEntry;
    if (entry == promptEntry) {
        InsidePumpInfoPicture->hide();
    } else if (entry == newEntry) {
        showEntry(SeriesChange::NewManufacturer, {}, {});
    } else {
        showEntry(SeriesChange::NewSeries, m_makers[maker], {});
        emit makerChosen(maker);
    }
}

void SeriesForm::showEntry(SeriesChange change, const PumpManufacturerInfo &maker, const PumpSeriesInfo &series)
{
    m_change = change;
    m_entry = {maker, series};
    // A new series of a manufacturer from the list doesn't change this manufacturer's name and address.
    const bool keepsMaker = change == SeriesChange::NewSeries;
    for (QLineEdit *box : m_makerBoxes)
        setTypingAllowed(box, !keepsMaker);
    setCaption(ProceedCommand, GetResString(change == SeriesChange::EditSeries ? Text::Return : Text::Proceed));
    m_fields.show();
    InsidePumpInfoPicture->show();
    (keepsMaker ? m_seriesName : m_makerBoxes.first())->setFocus();
}
