#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "play/OpenScreen.h"
#include "play/screens/ScreenFaults.h"
#include "run/track/pacing/TimeScaler.h"
#include "support/BootedGameTest.h"
#include <gtest/gtest.h>
#include <sstream>

// Checks every registered page, overlay and dialog at every size. New screens are included as soon as they are in the
// scene.
// To see them, open the sheets beside the test program: pictures/screens-LANGUAGE-N.png. To check only some screens,
// set SCREENS=store,wheel in the environment: it selects the screens whose object has one of these words in its name,
// and also saves a large picture of each: pictures/screen-NAME-LANGUAGE.png.
namespace {

constexpr Display largePhone = {"large phone", 720, 1280};

constexpr int gap = 6, rowHeight = 480 + gap, rowsOfASheet = 4, sheetWidth = 1338 + 5 * gap;
constexpr int shares = 6; // the number of tests that divide the sheets among them, to use several cores

const char* AskedFor() { return std::getenv("SCREENS"); }

std::vector<Ref<KanvuRoot>> ScreensAskedFor() {
    if (!AskedFor()) return AllScreens();
    const auto sameLetter = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    std::vector<Ref<KanvuRoot>> found;
    std::istringstream list(AskedFor());
    for (std::string word; std::getline(list, word, ',');) {
        const std::size_t before = found.size();
        for (const Ref<KanvuRoot> screen : AllScreens())
            if (!std::ranges::search(screen->Name(), word, sameLetter).empty()) found.push_back(screen);
        EXPECT_GT(found.size(), before) << "SCREENS: no screen has \"" << word << "\" in its name";
    }
    return found;
}

void Paste(const Picture& picture, Picture& sheet, int left, int top) {
    for (int y = 0; y < picture.height; ++y)
        std::copy_n(&picture.At(0, y), picture.width, &sheet.At(left, top - picture.height + y));
}

class EveryScreenTest : public BootedGameTest, public testing::WithParamInterface<std::tuple<const char*, int>> {
protected:
    static const char* ItsLanguage() { return std::get<0>(GetParam()); }
    static int Share() { return std::get<1>(GetParam()); }

    [[nodiscard]] bool BootInLanguage() {
        return Boot({"--size", "216x384", "--set", fmt::format("language={}", ItsLanguage())});
    }

    // Checks a screen on every display, and adds a row with its pictures to the sheet.
    void Inspect(Ref<KanvuRoot> screen, Picture& sheet, int top) {
        OpenScreen(screen);
        RunSeconds(1.2);
        TimeScaler::SetScale(0); // stops time, because some pages close by themselves after a moment
        int left = 0;
        std::map<std::string, std::string> faults; // each fault with the first display that shows it
        for (const Display& display : displays) {
            SwitchTo(display);
            RunFrames(framesToSettle);
            Paste(TakePicture(), sheet, left, top);
            left += display.width + gap;
            if (!screen->IsShowing()) continue; // some pages only lead on to others
            for (const std::string& fault : FaultsIn(screen->GetObject(), display, [this] { return TakePicture(); }))
                faults.emplace(fault, display.name);
        }
        for (const auto& [fault, display] : faults) ADD_FAILURE() << display << ", " << fault;
        if (AskedFor()) SaveLargePicture(*screen);
    }

    static void SavePng(const Picture& picture, std::string_view name) {
        const std::string path = fmt::format("pictures/{}.png", name);
        ASSERT_TRUE(Files::Write(Paths::Join(Paths::Folder(Folders::Package()), path), picture.ToPng()));
    }

    void SaveLargePicture(const KanvuRoot& screen) {
        SwitchTo(largePhone);
        RunFrames(3);
        SavePng(TakePicture(), fmt::format("screen-{}-{}", screen.Name(), ItsLanguage()));
    }
};

TEST_P(EveryScreenTest, FitsEveryDisplay) {
    ASSERT_TRUE(BootInLanguage());
    const int count = int(ScreensAskedFor().size());
    ASSERT_GT(count, 0);
    for (int first = (Share() - 1) * rowsOfASheet; first < count; first += shares * rowsOfASheet) {
        Picture sheet = Picture::Filled(sheetWidth, rowsOfASheet * rowHeight, {40, 40, 40, 255});
        for (int row = 0; row < rowsOfASheet && first + row < count; ++row) {
            ASSERT_TRUE(BootInLanguage()); // start anew, because showing a page may start or end a run
            Inspect(ScreensAskedFor()[first + row], sheet, sheet.height - row * rowHeight);
        }
        SavePng(sheet, fmt::format("screens-{}-{}", ItsLanguage(), first / rowsOfASheet + 1));
    }
}

INSTANTIATE_TEST_SUITE_P(Languages, EveryScreenTest,
                         testing::Combine(testing::Values("English", "ChineseSimplified"),
                                          testing::Range(1, shares + 1)),
                         [](const auto& info) {
                             return fmt::format("{}_{}", std::get<0>(info.param), std::get<1>(info.param));
                         });

}
