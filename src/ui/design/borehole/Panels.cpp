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
    const QStringList modes{GetResString(6537), GetResString(1509), GetResString(6536)}; // Design Day, Monthly, Hourly
    Section *method = window.addPanel("BHTitleLabel(11)", 9029);
    method->wide(listBox("CATimeModeCbox(1)", modes));
    method->wide(optionButton("PALengthModeOption(0)", GetResString(9035)));
    method->wide(optionButton("PALengthModeOption(1)", GetResString(9032)));

    // without the panel the same commands stand on the Results tab
    window.findChild<Section *>("CACommandFrame")
        ->line(
            {listBox("CATimeModeCbox(0)", modes), iconButton("CATimeNewGraphCommand(0)", "graph", GetResString(6501))});
    QToolButton *graph = iconButton("CATimeNewGraphCommand(1)", "graph", GetResString(6501)); // Graph Data
    QToolButton *compare = iconButton("CARecallLast", "compare", GetResString(6591));         // Compare Mode Results
    window.addCalculations("BHTitleLabel(10)", {graph, compare})
        ->row(label("SOTimeLabel(2)", GetResString(2510)), numberBox("SOTimeText(2)"),
              unitLabel("SOTimeUnitsLabel(2)", GetResString(2511)));

    Section *grid = window.addPanel("BHTitleLabel(9)", 9030);
    QLabel *number = numberLabel("CABoreholeNumberLabel(4)");
    colour(number, colours::muted);
    grid->row(caption("CABoreholeNumberLabel(3)", piles ? 14410 : 2106), number);
    grid->row(label("PAPatternRowsLabel(2)", GetResString(2503)), numberBox("PAPatternRowsText(2)"));
    grid->row(label("PAPatternRowsLabel(3)", GetResString(2504)), numberBox("PAPatternRowsText(3)"));
    grid->row(caption("PASeparationLabel(1)", piles ? 14413 : 2506),
              numberBox("PASeparationText(1)"), unitLabel("PASeparationUnitsLabel(1)"));
    grid->row(caption("PASeparationLabel(3)", piles ? 14411 : 9033), numberBox("PASeparationText(3)"),
              unitLabel("PASeparationUnitsLabel(3)"));
    QLabel *file = unitLabel("PAFileNameText(1)");
    file->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred);
    file->setAlignment(Qt::AlignRight);
    grid->ends(checkBox("PAUseExternalFileCheck(1)", GetResString(9055)), file);
}
