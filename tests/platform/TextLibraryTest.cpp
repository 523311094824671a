/*
 * Looks up texts and pictures by number in the resource library that is loaded, and checks which
 * library is chosen for a language. The loaded library is shared by the whole process, so the
 * tests that load another one depend on the fixture to bring back the program's own. The last test
 * needs no library and checks the numbers that belong to a locale.
 */
#include "platform/TextLibrary.h"

#include "core/base/LineFile.h"
#include "core/base/RuntimeError.h"
#include "core/base/Texts.h"

#include <QFile>
#include <QTemporaryDir>
#include <gtest/gtest.h>

using namespace modResource;

struct TextLibrary : testing::Test {
    // Runs after a failed test too, so the next test doesn't start with a missing or changed
    // library.
    ~TextLibrary() { LoadResourceLibrary(QLocale(), PROGRAM_FOLDER); }
};

// Returns 0 if the lookup throws no RuntimeError, so a lookup that wrongly succeeds shows up as 0
// instead of 326.
template <class Lookup> static int errorOf(Lookup lookup)
{
    try {
        lookup();
    } catch (const RuntimeError &error) {
        return error.number();
    }
    return 0;
}

TEST_F(TextLibrary, AnswersTextsAsTheyAreStored)
{
    for (const auto &[id, text] : {std::pair(100, "Distributed by"), {101, " "}, {1001, "Korvane"}, {1101, "."},
                                   {1102, "\\"}, {2205, "°C"}, {12605, "1 1/4\""}, {14578, "Hornfels"}})
        EXPECT_EQ(GetResString(Text(id)), text) << id;
    EXPECT_TRUE(
        GetResString(Text::LoadsNearResidentialLimit).endsWith("and may warrant a commercial-grade loads analysis."));
    for (const int missing : {-1, 0, 99, 1041, 2012, 14579})
        EXPECT_EQ(errorOf([missing] { GetResString(Text(missing)); }), 326) << missing;
}

TEST_F(TextLibrary, AnswersPicturesInTheirSize)
{
    const std::pair<Picture, QSize> pictures[] = {
        {Picture::DistributorLogo, {204, 73}},     {Picture::Photograph, {57, 38}},
        {Picture::DistributorWordMark, {130, 14}}, {Picture::DeveloperLogo, {101, 33}},
        {Picture::DeveloperLogoOnDark, {92, 54}},  {Picture::AboutPicture, {220, 159}},
        {Picture::SmallAboutPicture, {57, 48}},    {Picture::DeveloperLogoOtherColours, {92, 54}},
        {Picture::SplashPicture, {231, 156}}};
    for (const auto &[id, size] : pictures) {
        EXPECT_EQ(GetResPicture(id).size(), size) << int(id);
        // The pixels are divided by the picture's pixel ratio: 408 by 146 pixels at ratio 2 count
        // as 204 by 73.
        EXPECT_EQ(GetResPicture(id, 2).deviceIndependentSize().toSize(), size) << int(id);
    }
    EXPECT_EQ(errorOf([] { GetResPicture(Picture(32005)); }), 326);
}

TEST_F(TextLibrary, WithoutALibraryTheProgramStillHasATextAndAPicture)
{
    const QImage distributor = GetResPicture(Picture::DistributorLogo);
    // The temporary folder lives until the end of this statement, so the search takes place in an
    // existing but empty folder.
    EXPECT_FALSE(LoadResourceLibrary(QLocale(), QTemporaryDir().path()));
    EXPECT_EQ(GetResString(Text::ProgramName), "Error : No Local Data");
    // With a library this number raises error 326. Without one, it gets the same message as every
    // other text here.
    EXPECT_EQ(GetResString(Text(2012)), "Error : No Local Data");
    EXPECT_EQ(GetResPicture(Picture::SplashPicture), distributor);
}

TEST_F(TextLibrary, TheLibraryOfTheUsersLanguageGoesFirst)
{
    const QLocale japanese("ja_JP");
    EXPECT_TRUE(LoadResourceLibrary(japanese, PROGRAM_FOLDER));
    EXPECT_EQ(GetResString(Text::LanguageMark), "."); // from the English library, as there is no Japanese one

    // The array has nine letters and the closing null, 20 bytes in all. Both words have this
    // length, so the replacement moves nothing else in the library file.
    const auto bytes = [](const char16_t (&text)[10]) {
        return QByteArray(reinterpret_cast<const char *>(text), sizeof text);
    };
    const QTemporaryDir folder;
    const QString english = PROGRAM_FOLDER "/KVN2012Lib409.so";
    // The names end in the language number in hexadecimal: 411 is 1041, Japanese, and 409 is 1033,
    // English.
    writeFile(folder.filePath("KVN2012Lib411.so"),
              contentOf(english).value().replace(bytes(u"Calculate"), bytes(u"keisan su")));
    // The folder has neither a German nor an English library yet, and the Japanese one must not be
    // taken instead.
    EXPECT_FALSE(LoadResourceLibrary(QLocale("de_DE"), folder.path()));
    ASSERT_TRUE(QFile::copy(english, folder.filePath("KVN2012Lib409.so")));
    EXPECT_TRUE(LoadResourceLibrary(japanese, folder.path()));
    EXPECT_EQ(GetResString(Text::Calculate), "keisan su");
}

TEST(Locale, HasTheNumbersOfItsLanguage)
{
    // Chinese depends on the territory. Languages without an entry of their own, such as Swahili,
    // get the numbers of English.
    const std::tuple<const char *, int, int> locales[] = {{"en_US", 1033, 1}, {"de_AT", 1031, 1}, {"zh_TW", 1028, 136},
                                                          {"zh_CN", 2052, 134}, {"ja_JP", 1041, 128},
                                                          {"ko_KR", 1042, 129}, {"sw_KE", 1033, 1}, {"C", 1033, 1}};
    for (const auto &[name, id, charSet] : locales) {
        EXPECT_EQ(windowsLanguageId(QLocale(name)), id) << name;
        EXPECT_EQ(LocalCharSet(QLocale(name)), charSet) << name;
    }
}
