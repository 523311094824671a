#pragma once

#include "core/base/DesignerDetails.h"
#include "ui/base/ChildWindow.h"
#include "ui/base/FieldSet.h"

#include <QImage>

class PageColumn;
class QLabel;

// The window for the designer's name, company and report logo. They are saved when the window closes.
class frmDesignerDetails : public ChildWindow
{
    Q_OBJECT

public:
    explicit frmDesignerDetails(Shell &shell);

    bool mayClose() override;
    bool asksBeforeClosing() const override { return true; }
    QPoint initialPosition(int, QSize free) const override { return {free.width() * 2 / 5, free.height() * 3 / 10}; }
    bool followsUnitsMenu() const override { return false; }
    void settle() override { fields.acceptOrUndoEntryInFocusedBox(); }

    // Returns a picture of the folder "Logos". Returns a null image if the file is missing or isn't a picture.
    static QImage logo(const QString &logoFileName);

private:
    void addDesigner(PageColumn *column);
    void addLogo(PageColumn *column);
    void showLogo();
    void useLogoOrShowError(const QString &name);
    void selectLogo();
    void clearDetailsAndDeleteFile();
    bool saveOrDiscardUnlessCancelled();

    FieldSet fields{this};
    DesignerDetails m_details, m_saved; // what the window shows, and what the file contains
    bool m_usesLogo = false;
    QImage m_logo;
    QLabel *m_picture;
};
