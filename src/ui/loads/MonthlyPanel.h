#pragma once

#include "core/loads/Zone.h"
#include "ui/base/Form.h"

class FieldSet;
class LoadsModel;

// The panel for the monthly loads of an average block. It replaces the zone's other values while the document's
// openMonths is set. Update calculates the design day and the full-load hours from the months. Cancel restores the
// former months.
class MonthlyPanel : public Page
{
    Q_OBJECT

public:
    MonthlyPanel(LoadsModel &model, FieldSet &fields, QWidget *window);
    void open();

signals:
    void changed(); // the zone's loads were changed by a button: Update, Clear or Import
    void finished(const QStringList &messages); // the user pressed Update or Cancel; `messages` are for the user

private:
    void addSide(int side); // adds the columns for the side's totals and peaks
    void addMonths(int column, int side, Text title, const char *boxes,
                   std::array<Sides<double>, 12> MonthlyLoads::*loads, const FieldRule &rule);
    Zone *zone() const;
    void setDesignLoadsFromMonths();
    void cancelEditing();
    void pasteMonthsAndForgetHourlyLoads();
    void clearColumn(int side, std::array<Sides<double>, 12> MonthlyLoads::*loads);
    void markMonthsAsTyped(int side);
    void forgetHourlyLoads();
    void markPastedSidesAsGiven(const QList<QWidget *> &boxes);
    void markLargestPeaks(); // shows the largest monthly peak of each side in bold

    LoadsModel &m_model;
    FieldSet &m_fields;
    QGridLayout *m_grid;
    QList<QList<QWidget *>> m_columns; // the four columns of boxes: cooling total, cooling peak, heating total and peak
    const std::function<bool()> m_editable; // returns false if the loads are hourly, so that months can't be edited
};
