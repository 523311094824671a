#include "SeriesForm.h"

#include "core/base/TextLists.h"
#include "core/base/Texts.h"
#include "ui/base/Caption.h"
#include "ui/base/Form.h"

#include <QComboBox>
#include <QDateEdit>
#include <QLineEdit>
#include <QPushButton>
#include <QVBoxLayout>

using modResource::GetResString;

static constexpr QString PumpManufacturerInfo::*makerFields[]{
    &PumpManufacturerInfo::mfgName, &PumpManufacturerInfo::addressLine1, &PumpManufacturerInfo::addressLine2,
    &PumpManufacturerInfo::country, &PumpManufacturerInfo::phone};
static constexpr QString PumpSeriesInfo::*seriesFields[]{&PumpSeriesInfo::seriesName, &PumpSeriesInfo::FileName};

SeriesForm::SeriesForm()
    : SelectMfgCombo(listBox("SelectMfgCombo")), InsidePumpInfoPicture(new QWidget),
      ProceedCommand(button("ProceedCommand"))
{
    setObjectName("PumpInfoPicture");
    InsidePumpInfoPicture->setObjectName("InsidePumpInfoPicture");

    auto *inside = new QVBoxLayout(InsidePumpInfoPicture);
    inside->setContentsMargins(0, 0, 0, 0);
    auto *column = new PageColumn;
    inside->addWidget(column);
    Section *maker = column->section("ManufacturerAddressFrame", GetResString(Text::ManufacturerInformation));
    for (int i = 0; i < 5; ++i)
        maker->row(label(element("ManufacturerAddressLabel", i),
                         GetResString(textList::run<Text::RequiredManufacturerName, Text::Phone>()[i])),
                   textBox(element("ManufacturerAddressText", i)));
    Section *series = column->section("SeriesInfoFrame", GetResString(Text::SeriesInformation));
    for (int i : {0, 1})
        series->row(label(element("SeriesInfoLabel", i),
                          GetResString(std::array{Text::RequiredSeriesName, Text::RequiredFilename}[i])),
                    textBox(element("SeriesInfoText", i)));
    series->row(label("SeriesInfoLabel(2)", GetResString(Text::EntryDate)), dateBox("SeriesInfoDTPicker"));
    QPushButton *cancel = button("CancelCommand", GetResString(Text::Cancel));
    series->buttons({ProceedCommand, cancel});

    auto *page = new PageColumn;
    Section *choice = page->section("PumpInfoFrame", GetResString(Text::PumpInformation));
    choice->wide(SelectMfgCombo);
    page->add(InsidePumpInfoPicture);
    auto *layout = new QVBoxLayout(this);
    layout->setContentsMargins(16, 16, 16, 16);
    layout->addWidget(page);
    layout->addStretch();

    for (int i = 0; i < 5; ++i)
        m_fields.bind({element("ManufacturerAddressText", i)}, [=, this] { return &(m_entry.maker.*makerFields[i]); });
    const FieldEvents cutExtension{.left = [this] {
        m_entry.series.FileName = m_entry.series.FileName.section('.', 0, 0);
        m_fields.show();
    }};
    for (int i : {0, 1})
        m_fields.bind({element("SeriesInfoText", i)}, [=, this] { return &(m_entry.series.*seriesFields[i]); },
                      cutExtension);
    m_fields.bind({"SeriesInfoDTPicker"}, [this] { return &m_entry.series.currentDate; });

    connect(SelectMfgCombo, &QComboBox::activated, this, &SeriesForm::SelectMfgCombo_Click);
    connect(ProceedCommand, &QPushButton::clicked, this, [this] { settle(); emit proceed(); });
    connect(cancel, &QPushButton::clicked, this, &SeriesForm::cancelled);
}

void SeriesForm::fill(const Catalogue &catalogue)
{
    SelectMfgCombo->clear();
    SelectMfgCombo->addItems(
        {' ' + GetResString(Text::SelectOrAddManufacturer), ' ' + GetResString(Text::NewManufacturer)});
    m_makers.clear();
    for (const CatalogueManufacturer &maker : catalogue) {
        SelectMfgCombo->addItem(' ' + maker.mfgInfo.mfgName);
        m_makers.push_back(maker.mfgInfo);
    }
}

void SeriesForm::startNew(const Catalogue &catalogue)
{
    fill(catalogue);
    SelectMfgCombo->setEnabled(true);
    InsidePumpInfoPicture->hide();
    SelectMfgCombo->setFocus();
}

void SeriesForm::edit(const Catalogue &catalogue, SeriesPlace place)
{
    fill(catalogue);
    SelectMfgCombo->setCurrentIndex(place.maker + 2);
    SelectMfgCombo->setEnabled(false);
    const SeriesEntry open = entryAt(catalogue, place);
    ask(SeriesChange::EditSeries, open.maker, open.series);
}

void SeriesForm::SelectMfgCombo_Click()
{
    const int maker = SelectMfgCombo->currentIndex() - 2;
    if (maker == -2) {
        InsidePumpInfoPicture->hide();
    } else if (maker == -1) {
        ask(SeriesChange::NewManufacturer, {}, {});
    } else {
        ask(SeriesChange::NewSeries, m_makers[maker], {});
        emit makerChosen(maker);
    }
}

void SeriesForm::ask(SeriesChange change, const PumpManufacturerInfo &maker, const PumpSeriesInfo &series)
{
    m_change = change;
    m_entry = {maker, series};
    const bool knownMaker = change == SeriesChange::NewSeries;
    for (int i = 0; i < 5; ++i)
        findChild<QLineEdit *>(element("ManufacturerAddressText", i))->setReadOnly(knownMaker);
    setCaption(ProceedCommand, GetResString(change == SeriesChange::EditSeries ? Text::Return : Text::Proceed));
    m_fields.show();
    InsidePumpInfoPicture->show();
    findChild<QLineEdit *>(knownMaker ? "SeriesInfoText(0)" : "ManufacturerAddressText(0)")->setFocus();
}
