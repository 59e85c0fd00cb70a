#include <gtest/gtest.h>

#include <sstream>

#include "common/ui/buttons/QVButton.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/Button.h"
#include "engine/ui/pointers/HitTest.h"
#include "engine/ui/pointers/InputField.h"
#include "play/OpenScreen.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "support/BootedGameTest.h"
#include "support/Contrast.h"

// Every registered page, overlay and dialog at every size. A new screen is part of it as soon as it is in the scene.
// Look at the sheets that it writes: pictures/screens-LANGUAGE-N.png beside the test program.
// SCREENS=store,wheel in the environment takes only those whose object has one of these words in its name, and leaves
// a large picture of each as well: pictures/screen-NAME-LANGUAGE.png.
namespace {

// A fifth of the real sizes, which gives the same canvas units.
constexpr struct Display {
    const char* name;
    int width, height;
    float notch = 0, banner = 0;
} displays[] = {{"phone", 216, 384},
                {"tall phone", 216, 480},
                {"tall phone with notch and banner", 216, 480, 20, 30},
                {"tablet", 306, 408},
                {"landscape", 384, 216}};

constexpr Display largePhone = {"large phone", 720, 1280};

constexpr float smallestTarget = 160, smallestText = 48; // canvas units
constexpr float leastContrast = 4.5f;                    // of a text, as a ratio of luminances
constexpr int gap = 6, rowHeight = 480 + gap, rowsOfASheet = 4, sheetWidth = 1338 + 5 * gap;
constexpr int shares = 6; // of the sheets, so that several cores can look at them

const char* AskedFor() { return std::getenv("SCREENS"); }

bool IsAskedFor(const KanvuRoot& screen) {
    const char* words = AskedFor();
    if (!words) return true;
    const auto sameLetter = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
    std::istringstream list(words);
    for (std::string word; std::getline(list, word, ',');)
        if (!std::ranges::search(screen.Name(), word, sameLetter).empty()) return true;
    return false;
}

std::vector<Ref<KanvuRoot>> ScreensAskedFor() {
    std::vector<Ref<KanvuRoot>> screens = AllScreens();
    std::erase_if(screens, [](Ref<KanvuRoot> screen) { return !IsAskedFor(*screen); });
    return screens;
}

// Notch and banner both come down to room that every safe zone must leave.
void SwitchTo(const Display& display) {
    Window::SetSize(display.width, display.height);
    BannerVisibilityManager& banner = *ProcessManager::GetSystem<BannerVisibilityManager>();
    banner.OnRestoreInitialCanvasBounds();
    banner.OnCanvasBoundsChanged({.top = display.notch, .bottom = display.banner});
}

// An id in place of its text, or a placeholder that nobody has filled in.
bool ReadsLikeCode(const std::string& text) {
    const auto isOfAnId = [](unsigned char c) { return std::isupper(c) || std::isdigit(c) || c == '_'; };
    return text.contains("{0}") || (text.contains('_') && std::ranges::all_of(text, isOfAnId));
}

std::vector<std::string> FaultsOf(const KanvuRoot& screen, const Display& display) {
    const Vector2 screenSize = Screen::Size();
    std::vector<std::string> faults;
    for (const Ref<QVButton> button : screen.GetObject().FindAllBelow<QVButton>()) {
        const Object& object = button->GetObject();
        const Rect box = Rectangle::Of(*button).ScreenBounds();
        const bool isOffScreen = box.XMax() <= 0 || box.YMax() <= 0 || box.x >= screenSize.x || box.y >= screenSize.y;
        const bool waitsOutside = isOffScreen && object.FindAbove<QVSlideAnimator>();
        if (!button->IsInteractable() || box.width == 0 || waitsOutside || object.FindAbove<ScrollView>()) continue;

        if (box.height > screenSize.y / 2) continue; // a backdrop, on which other buttons lie

        if (box.x < -1 || box.XMax() > screenSize.x + 1 || box.y < display.banner - 1 ||
            box.YMax() > screenSize.y - display.notch + 1)
            faults.push_back("outside the safe zone: " + object.Path());
        const Ref<Object> hit = HitAt({box.x + box.width / 2, box.y + box.height / 2});
        if (!hit || !hit->IsBelow(object)) faults.push_back("covered: " + object.Path());
    }
    for (const Ref<Text> text : screen.GetObject().FindAllBelow<Text>())
        if (ReadsLikeCode(text->GetText()))
            faults.push_back("shows \"" + text->GetText() + "\": " + text->GetObject().Path());
    return faults;
}

bool IsSeen(const Object& object) {
    for (Ref<const Object> above = object; above; above = above->Parent())
        if (const Ref<CanvasGroup> group = above->Find<CanvasGroup>(); group && group->Alpha() == 0) return false;
    return object.Scale().x != 0 && object.Scale().y != 0;
}

bool TakesTaps(const Object& object) {
    const Ref<InputField> field = object.Find<InputField>();
    return FindActive<QVButton>(object) || FindActive<Button>(object) || (field && field->Interactable());
}

// What is scaled or has shrunk to fit counts as it appears. A text that is hidden just now counts as it is authored.
std::vector<std::string> TooSmallIn(const KanvuRoot& screen) {
    constexpr float rounding = 0.5f;
    std::vector<std::string> faults;
    screen.GetObject().Walk(Include::Inactive, [&](Object& object) {
        const bool isShown = object.Active() && IsSeen(object);
        const Vector2 scale = glm::abs(Vector2(object.Scale()));
        if (isShown && TakesTaps(object)) {
            const Vector2 size = Rectangle::Of(object).Size() * scale;
            if (std::min(size.x, size.y) < smallestTarget - rounding)
                faults.push_back(fmt::format("too small to tap, {:.0f} x {:.0f}: {}", size.x, size.y, object.Path()));
        }
        if (const Ref<Text> text = object.Find<Text>()) {
            if (object.Active() && !text->GetText().empty() && !text->Fits())
                faults.push_back("does not fit: " + object.Path());
            const bool isRead = isShown && text->Enabled() && !text->GetText().empty();
            const float size = isRead ? text->ShownSize() * scale.y : text->FontSize();
            if (size < smallestText - rounding)
                faults.push_back(fmt::format("too small to read, {:.0f}: {}", size, object.Path()));
        }
        return true;
    });
    return faults;
}

// A letter stands out from its outline, or from what the picture without texts shows at its place. Half of them decide,
// for confetti may fall over some.
void CheckContrastOf(Text& text, const Picture& with, const Picture& without, std::vector<std::string>& faults) {
    const Object& object = text.GetObject();
    const float alpha = CanvasGroup::EffectOn(object).alpha, size = text.ShownSize();
    const std::optional<Rect> clip = Clipper::AreaAbove(object);
    std::vector<float> contrasts;
    bool isSeen = false;
    for (const TextLayout::PlacedGlyph& letter : text.Glyphs()) {
        const Vector2 middle = letter.pen + Vector2(letter.glyph->advance / 2, 0.35f) * size;
        if (clip && !clip->Contains(object.ToWorld(Vector3(middle, 0)))) continue;
        const Vector2 pixel =
            Rectangle::Of(text).LocalToScreen(middle) * (float(with.height) / float(Screen::Height()));
        const int x = int(pixel.x), y = int(pixel.y);
        if (x < 1 || y < 1 || x + 1 >= with.width || y + 1 >= with.height) continue;
        for (int near = 0; near < 9; ++near) {
            const int nearX = x - 1 + near % 3, nearY = y - 1 + near / 3;
            isSeen |= with.At(nearX, nearY) != without.At(nearX, nearY);
        }
        const Colour behind = text.Outline() > 0 ? text.OutlineColour() : ToColour(without.At(x, y));
        const Colour ink = letter.glyph->colour ? ToColour(*letter.glyph->colour) : text.GetColour();
        contrasts.push_back(ContrastOf(Lerp(behind, ink, ink.a * alpha), behind));
    }
    if (!isSeen) return;
    const auto median = contrasts.begin() + contrasts.size() / 2;
    std::ranges::nth_element(contrasts, median);
    if (*median < leastContrast) faults.push_back(fmt::format("too pale to read, {:.1f}: {}", *median, object.Path()));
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

    // One row of the sheet.
    void Inspect(Ref<KanvuRoot> screen, Picture& sheet, int top) {
        OpenScreen(screen);
        RunSeconds(1.2);
        int left = 0;
        std::map<std::string, std::string> faults; // each with the first display that shows it
        for (const Display& display : displays) {
            SwitchTo(display);
            RunFrames(3);
            Paste(TakePicture(), sheet, left, top);
            left += display.width + gap;
            if (!screen->IsShowing()) continue; // some pages only lead on
            for (const std::string& fault : FaultsOf(*screen, display)) faults.emplace(fault, display.name);
            for (const std::string& fault : TooSmallIn(*screen)) faults.emplace(fault, display.name);
            for (const std::string& fault : TooPaleIn(*screen)) faults.emplace(fault, display.name);
        }
        for (const auto& [fault, display] : faults) ADD_FAILURE() << display << ", " << fault;
        if (AskedFor()) SaveLargePicture(*screen);
    }

    std::vector<std::string> TooPaleIn(const KanvuRoot& screen) {
        const PooledList<Ref<Text>> texts = screen.GetObject().FindAllBelow<Text>();
        std::vector<float> alphas;
        const Picture with = TakePicture();
        for (const Ref<Text> text : texts) {
            alphas.push_back(text->Alpha());
            text->SetAlpha(0);
        }
        const Picture without = TakePicture();
        std::vector<std::string> faults;
        for (std::size_t i = 0; i < texts.size(); ++i) {
            texts[i]->SetAlpha(alphas[i]);
            CheckContrastOf(*texts[i], with, without, faults);
        }
        return faults;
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
            ASSERT_TRUE(BootInLanguage()); // showing a page may end or start a run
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
