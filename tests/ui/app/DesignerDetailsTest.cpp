/*
 * Types details into the designer window, closes it and compares kvndes.ini byte for byte, then
 * damages or blocks that file and checks what the user is told. The last test follows a logo from
 * the Logos folder through the window to the reports. Files that are to be read are put in place
 * before the window opens, and dialog answers are queued before the click that needs them.
 */
#include "ShellFixture.h"
#include "platform/TextLibrary.h"

#include <QImage>

class DesignerDetailsTest : public ShellFixture
{
protected:
    ChildWindow &open()
    {
        choose("mnuDesignerInformation");
        return *korvane().window("frmDesignerDetails");
    }
    // The tests tell logos apart by their size, so each picture needs its own. A subfolder in the
    // name must exist already.
    void savePicture(const QString &name, const QSize &size)
    {
        QImage image(size, QImage::Format_RGB32);
        image.fill(Qt::red);
        ASSERT_TRUE(image.save(path("Logos/" + name), "BMP"));
    }
    bool isOpen() { return korvane().window("frmDesignerDetails"); }

    // Details are stored by position, one to a line, so a detail left blank still takes up an
    // empty line.
    const QByteArray complete =
        "Korvane Initialization File Version " KORVANE_VERSION "\r\nCompany and Designer Information\r\n"
        "Northfield\r\nA. Designer\r\n1 Main St\r\n\r\n\r\n\r\n\r\n\r\n555-1\r\n555-2\r\na@example.com\r\n\r\n";
};

TEST_F(DesignerDetailsTest, TypedDetailsAreSavedWhenTheWindowCloses)
{
    ChildWindow &details = open();
    EXPECT_EQ(QApplication::focusWidget(), &child(details, "INDesignerNameText"));
    type(details, "INDesignerPhoneText", "555-1");
    // Choosing the command again must lead back to the same window. The phone number typed before
    // stays and appears in the saved file.
    choose("mnuDesignerInformation");
    EXPECT_EQ(korvane().windows().size(), 1);
    type(details, "INDesignerCompanyNameText", "Northfield");
    type(details, "INDesignerNameText", "A. Designer");
    QTest::keyClick(&child(details, "INDesignerNameText"), Qt::Key_Return);
    EXPECT_EQ(QApplication::focusWidget(), &child(details, "INDesignerCompanyNameText"));
    type(details, "INDesignerAddressLine1Text", "1 Main St");
    type(details, "INDesignerFaxText", "555-2");
    type(details, "INDesignerEmailText", "a@example.com");
    click(details, "cmdOK");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(read("kvndes.ini"), complete);

    ChildWindow &again = open();
    EXPECT_EQ(child<QLineEdit>(again, "INDesignerFaxText").text(), "555-2");
    click(again, "cmdClearForm");
    type(again, "INDesignerPhoneText", "555-3"); // a phone number alone isn't saved
    click(again, "cmdOK");
    // If the old file stayed in place, the cleared details would come back at the next opening.
    EXPECT_FALSE(QFile::exists(path("kvndes.ini")));
}

TEST_F(DesignerDetailsTest, ADamagedFileIsReportedAndReadAsFarAsPossible)
{
    write("kvndes.ini", complete.first(complete.indexOf("a@example.com"))); // ends before the line for e-mail
    const QString text = "Input past end of file - 62";
    DialogScript dialogs;
    dialogs.message(text, QMessageBox::Warning);
    // The file is read at this first call and again when the window opens, so the same message is
    // queued twice.
    korvane();
    dialogs.message(text, QMessageBox::Warning);
    ChildWindow &details = open();
    EXPECT_EQ(child<QLineEdit>(details, "INDesignerFaxText").text(), "555-2");
    click(details, "cmdOK");
    EXPECT_EQ(read("kvndes.ini").count("\r\n"), complete.count("\r\n"));

    // The details of a file with another version are left out, and no message is expected.
    write("kvndes.ini", QByteArray(complete).replace(KORVANE_VERSION, "6.0"));
    EXPECT_EQ(child<QLineEdit>(open(), "INDesignerNameText").text(), "");
}

TEST_F(DesignerDetailsTest, ChangesThatCannotBeWrittenStayInTheWindowUntilTheUserDropsThem)
{
    ChildWindow &details = open();
    type(details, "INDesignerNameText", "A. Designer");
    ASSERT_TRUE(QDir(folder.path()).mkpath("kvndes.ini/in the way"));
    DialogScript dialogs;
    const QString text = "Device I/O error: " + path("kvndes.ini") + " - 57";
    dialogs.message(text, QMessageBox::Warning, "Korvane", QMessageBox::Cancel);
    click(details, "cmdOK");
    EXPECT_TRUE(isOpen());
    // Cancel kept the window and its changes. Discard lets the whole program close without them.
    dialogs.message(text, QMessageBox::Warning, "Korvane", QMessageBox::Discard);
    EXPECT_TRUE(korvane().close());
}

TEST_F(DesignerDetailsTest, ReportsShowTheChosenLogo)
{
    savePicture("reportLogo.bmp", {40, 20});
    QDir(folder.path()).mkpath("Logos/ours");
    savePicture("ours/new.bmp", {60, 30});
    write("Logos/text.bmp", "no picture");
    EXPECT_EQ(korvane().reportLogo().size(), QSize(40, 20));
    korvane().setReportLogo({});

    ChildWindow &details = open();
    const auto &name = child<QLineEdit>(details, "INLogoFileNameText(0)");
    EXPECT_FALSE(child(details, "INLogoBrowseCommand(0)").isEnabled());
    click(details, "INUseExternalLogoFileCheck");
    DialogScript dialogs;
    dialogs.file(path("Logos/ours/new.bmp"));
    click(details, "INLogoBrowseCommand(0)");
    EXPECT_EQ(name.text(), "ours\\new.bmp");

    // One file is a valid picture in the wrong place, the other a text in the right place, so each
    // of the two checks refuses a file on its own. The name chosen before must survive both.
    QFile::copy(path("Logos/reportLogo.bmp"), path("outside.bmp"));
    const std::pair<const char *, const char *> refused[] = {{"outside.bmp", "Must select from the 'Logos' directory."},
                                                             {"Logos/text.bmp", "Logo file verification error."}};
    for (const auto &[file, text] : refused) {
        dialogs.file(path(file));
        dialogs.message(text, QMessageBox::NoIcon);
        click(details, "INLogoBrowseCommand(0)");
        EXPECT_EQ(name.text(), "ours\\new.bmp");
    }

    click(details, "INUseExternalLogoFileCheck"); // the name of the logo stays in its box
    click(details, "cmdOK");
    EXPECT_TRUE(read("kvndes.ini").contains("\r\nours\\new.bmp\r\n"));
    // The report uses the new logo of 60 by 30 although the box was unticked. The menu command
    // below is what replaces it with the built-in picture.
    EXPECT_EQ(korvane().reportLogo().size(), QSize(60, 30));
    choose("mnuUseCustomReportLogo");
    EXPECT_EQ(korvane().reportLogo(),
              modResource::GetResPicture(Picture::DistributorWordMark, modResource::scaleForPaper));

    QFile::remove(path("Logos/ours/new.bmp"));
    // The name is still stored, so opening the window finds the picture missing and reports it.
    dialogs.message("Logo file verification error.", QMessageBox::NoIcon);
    EXPECT_FALSE(child<QAbstractButton>(open(), "INUseExternalLogoFileCheck").isChecked());
}
