/*
 * Turns text as a spreadsheet copies it into rows of loads and checks the numbers, or the error
 * where the text is refused. The fixture's read sets the default locale, splits the text into a
 * table, lets requireMonthlyLoads refuse an unsuitable one and only then converts the cells. Both
 * tests run through a list of cases, so a new case is one more row. The default locale is shared
 * by the whole process, which is why the fixture resets it after each test.
 */
#include "core/loads/PastedLoads.h"

#include "core/base/RuntimeError.h"
#include "core/loads/LoadsQuantities.h"
#include "platform/TextLibrary.h"

#include <QLocale>
#include <gtest/gtest.h>

using Table = std::vector<std::vector<double>>;

class PastedLoads : public testing::Test
{
protected:
    ~PastedLoads() override { QLocale::setDefault(QLocale(QLocale::English, QLocale::UnitedStates)); }

    // Reads a table that is pasted into boxes with kBtu and kBtu/h.
    static Table read(const char *locale, const QString &text)
    {
        // The columns alternate between totals and peaks: of four columns, 0 and 2 are totals, 1
        // and 3 are peaks. The array is static, so the lambda below can return references to its
        // elements without capturing it.
        static constexpr Quantity columns[] = {quantity::totalLoad, quantity::peakLoad};
        QLocale::setDefault(QLocale(locale));
        const PastedTable table = splitIfTable(text);
        requireMonthlyLoads(table);
        return readPastedLoads(
            table, [](qsizetype, qsizetype column) -> auto & { return columns[column % 2]; }, Units::English);
    }
};

TEST_F(PastedLoads, HaveOneDecimalMarkWhateverTheUsersIs)
{
    // One cell can settle the marks for the whole table. In "144,6" the comma can only be a
    // decimal mark, so 84.585 beside it is 84585 even under en_US. Where no cell settles it, the
    // locale counts: "84,585" beside 145 is 84585 under en_US but is refused under sv_SE.
    const struct {
        const char *locales;
        QString text;
        Table loads;
    } tables[] = {
        {"en_US de_DE fr_FR sv_SE pl_PL de_CH", "84,585\t144.6\n950\t12\n", {{84585, 144.6}, {950, 12}}},
        {"en_US de_DE fr_FR sv_SE pl_PL de_CH", "84.585\t144,6\n950\t12\n", {{84585, 144.6}, {950, 12}}},
        {"en_US de_DE fr_FR de_CH", "84\u202f585\t144,6\n1\u2019950\t12\n", {{84585, 144.6}, {1950, 12}}},
        {"en_US en_IN", "84,585\t145\n1,12,950\t12\n", {{84585, 145}, {112950, 12}}},
        {"en_US", "950\t12", {{950, 12}}}, // some spreadsheets copy a row without a line end
        {"de_DE", "84.585\t145\n950\t12\n", {{84585, 145}, {950, 12}}},
        {"en_US de_CH", "1.370\t145\n1500\t12\n", {{1.37, 145}, {1500, 12}}},
        {"fr_FR sv_SE de_CH", "1,370\t1,250\n0\t0\n", {{1.37, 1.25}, {0, 0}}},
        {"fr_FR sv_SE de_CH", "1,370\t145\n1500\t12\n", {{1.37, 145}, {1500, 12}}},
        {"en_US", "\u2013\t-\n\t12 MBH\n6 kBtu\t7 est.\n", {{0, 0}, {0, 12}, {6, 7}}},
    };
    for (const auto &[locales, text, loads] : tables) {
        for (const QByteArray &locale : QByteArray(locales).split(' '))
            EXPECT_EQ(read(locale, text), loads) << text.toStdString() << locale.toStdString();
    }
}

TEST_F(PastedLoads, AreRefusedWithTheLineWhereTheyCouldBeMisread)
{
    modResource::LoadResourceLibrary(QLocale(), PROGRAM_FOLDER);
    const QString hours = QString("1\t2\n").repeated(8760), extremes = QString("5\t2\t5\t2\n").repeated(20);
    const QString unit = modResource::GetResString(Text::UnitOfBoxExpected);
    // Twenty lines of extremes are accepted, so the refusal of the same text with a 21st line is
    // due to that line alone.
    EXPECT_NO_THROW(read("en_US", extremes));
    const struct {
        const char *locale;
        QString text;
        QString message;
    } tables[] = {
        {"sv_SE", "84,585\t145\n950\t12\n", "Line 1, column 1: it isn't clear whether the comma or point"},
        {"en_US", "950\t145\n84.585\t12\n", "Line 2, column 1: it isn't clear whether the comma or point"},
        {"de_AT", "16.240\t145\n1500\t12\n", "Line 1, column 1: it isn't clear whether the comma or point"},
        {"en_US", "1.5\t2\n1\t2,5\n", "Line 2, column 2: a number"},
        {"en_US", "1\t2\n1\tpeak\n", "Line 2, column 2: a number"},
        {"en_US", "1\n\u20135\n", "Line 2: this load is negative"},
        {"en_US", "1\t67.6 kW\n", "Line 1, column 2: " + unit.arg("kBtu/hr")},
        {"en_US", "1\t2\n3 MWh\t2\n", "Line 2, column 1: " + unit.arg("kBtu")},
        {"en_US", "01/2025\t500\t50\n02/2025\t400\t60\n", "The copied cells"},
        {"en_US", "500\t50\t\t400\t60\n", "The copied cells"},
        {"en_US", extremes + "5\t2\t5\t2\n", "The copied cells"},
        {"en_US", hours, "The copied cells"},
    };
    for (const auto &[locale, text, message] : tables) {
        try {
            read(locale, text);
            // Reached only if read throws nothing. It records a failure without leaving the loop,
            // so the other cases still run.
            ADD_FAILURE() << "accepted: " << text.left(90).toStdString();
        } catch (const RuntimeError &error) {
            EXPECT_TRUE(error.message().startsWith(message)) << text.left(90).toStdString() << error.what();
        }
    }
}
