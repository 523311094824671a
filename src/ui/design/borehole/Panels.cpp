#include "BoreholeTabs.h"
#include "frmBHDesign.h"

#include "core/base/Texts.h"
#include "ui/base/Form.h"
#include "ui/base/Style.h"

#include <QCheckBox>
#include <QComboBox>
#include <QRadioButton>
#include <QToolButton>

using modResource::GetResString;

// What the tabs hold too is bound there, together with its twin.
void addBoreholePanels(frmBHDesign &window)
{
    const bool piles = window.document().energyPileMode;
    const QStringList modes{GetResString(Text::DesignDay), GetResString(Text::Monthly), GetResString(Text::Hourly)};
    Section *method = window.addPanel("BHTitleLabel(11)", Text::DesignMethod);
    method->wide(listBox("CATimeModeCbox(1)", modes));
    method->wide(optionButton("PALengthModeOption(0)", GetResString(Text::FixedLength)));
    method->wide(optionButton("PALengthModeOption(1)", GetResString(Text::FixedTemperature)));

    // without the panel the same commands stand on the Results tab
    window.findChild<Section *>("CACommandFrame")
        ->line({listBox("CATimeModeCbox(0)", modes),
                iconButton("CATimeNewGraphCommand(0)", "graph", GetResString(Text::GraphData))});
    QToolButton *graph = iconButton("CATimeNewGraphCommand(1)", "graph", GetResString(Text::GraphData));
    QToolButton *compare = iconButton("CARecallLast", "compare", GetResString(Text::CompareModeResults));
    window.addCalculations("BHTitleLabel(10)", {graph, compare});

    Section *grid = window.addPanel("BHTitleLabel(9)", Text::GridLayout);
    QLabel *number = numberLabel("CABoreholeNumberLabel(4)");
    colour(number, colours::muted);
    grid->row(caption("CABoreholeNumberLabel(3)", piles ? Text::EnergyPileNumber : Text::BoreholeNumber), number);
    grid->row(label("PAPatternRowsLabel(2)", GetResString(Text::NumberOfRowsAcross)),
              numberBox("PAPatternRowsText(2)"));
    grid->row(label("PAPatternRowsLabel(3)", GetResString(Text::NumberOfRowsDown)), numberBox("PAPatternRowsText(3)"));
    grid->row(caption("PASeparationLabel(1)", piles ? Text::EnergyPileSeparation : Text::BoreholeSeparation),
              numberBox("PASeparationText(1)"), unitLabel("PASeparationUnitsLabel(1)"));
    grid->row(caption("PASeparationLabel(3)", piles ? Text::EnergyPileLength : Text::BoreholeLength),
              numberBox("PASeparationText(3)"), unitLabel("PASeparationUnitsLabel(3)"));
    QLabel *file = unitLabel("PAFileNameText(1)");
    file->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    file->setAlignment(Qt::AlignRight);
    grid->ends(checkBox("PAUseExternalFileCheck(1)", GetResString(Text::UseExternalFile)), file);
}
