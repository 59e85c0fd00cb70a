#include "play/screens/ScreenFaults.h"
#include "common/ui/buttons/QVButton.h"
#include "common/ui/motion/QVSlideAnimator.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Screen.h"
#include "engine/device/Window.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "engine/ui/pointers/Button.h"
#include "engine/ui/pointers/HitTest.h"
#include "engine/ui/pointers/InputField.h"
#include "services/adverts/BannerVisibilityManager.h"
#include "support/Contrast.h"

namespace {

constexpr float smallestTarget = 160, smallestText = 48; // canvas units
constexpr float leastContrast = 4.5f;                    // between a text and its background, as a ratio of luminances

// Returns true if a text is only an id, such as "MENU_PLAY", or still contains the placeholder {0}.
bool ReadsLikeCode(const std::string& text) {
    const auto isOfAnId = [](unsigned char c) { return std::isupper(c) || std::isdigit(c) || c == '_'; };
    return text.contains("{0}") || (text.contains('_') && std::ranges::all_of(text, isOfAnId));
}

std::vector<std::string> ButtonFaultsIn(const Object& shown, const Display& display) {
    const Vector2 screenSize = Screen::Size();
    std::vector<std::string> faults;
    for (const Ref<QVButton> button : shown.FindAllBelow<QVButton>()) {
        const Object& object = button->GetObject();
        const Rect box = Rectangle::Of(*button).ScreenBounds();
        const bool isOffScreen = box.XMax() <= 0 || box.YMax() <= 0 || box.x >= screenSize.x || box.y >= screenSize.y;
        const bool waitsOutside = isOffScreen && object.FindAbove<QVSlideAnimator>();
        if (!button->IsInteractable() || box.width == 0 || waitsOutside || object.FindAbove<ScrollView>()) continue;

        if (box.height > screenSize.y / 2) continue; // a background that is also a button, with other buttons on it

        if (box.x < -1 || box.XMax() > screenSize.x + 1 || box.y < display.banner - 1 ||
            box.YMax() > screenSize.y - display.notch + 1)
            faults.push_back("outside the safe zone: " + object.Path());
        const Ref<Object> hit = HitAt({box.x + box.width / 2, box.y + box.height / 2});
        if (!hit || !hit->IsBelow(object)) faults.push_back("covered: " + object.Path());
    }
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

// Finds buttons and texts that are too small. Measures visible ones as they appear on the screen. For hidden texts,
// checks the font size.
std::vector<std::string> TooSmallIn(const Object& shown) {
    constexpr float rounding = 0.5f;
    std::vector<std::string> faults;
    shown.Walk(Include::Inactive, [&](Object& object) {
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

// A text as it appears, in pixels from the lower left.
struct SeenText {
    struct Letter {
        Rect box;
        Colour ink;
    };

    Ref<Text> text;
    std::vector<Letter> letters; // without letters that a scroll view hides
    Rect box;                    // around `letters`
    Rect whole;                  // around all letters, also the hidden ones
    float alpha = 1;             // opacity of all canvas groups that contain the text
};

Rect BoxAround(const Rect& a, const Rect& b) {
    if (a == Rect()) return b;
    return Rect::FromMinMax(glm::min(a.Min(), b.Min()), glm::max(a.Max(), b.Max()));
}

// Returns the part of the screen in which an object is visible. The object's parents may clip it.
Rect RoomOf(const Object& object) {
    const std::optional<Rect> clip = Clipper::AreaAbove(object);
    if (!clip) return {0, 0, float(Screen::Width()), float(Screen::Height())};
    const Ref<Canvas> canvas = Canvas::RootAbove(object);
    return Rect::FromMinMax(canvas->WorldToScreen(Vector3(clip->Min(), 0)),
                            canvas->WorldToScreen(Vector3(clip->Max(), 0)));
}

SeenText Look(Text& text) {
    const Object& object = text.GetObject();
    SeenText seen{.text = text, .alpha = CanvasGroup::EffectOn(object).alpha};
    const Rectangle& rectangle = Rectangle::Of(text);
    const Rect room = RoomOf(object);
    const float size = text.ShownSize();
    for (const TextLayout::PlacedGlyph& letter : text.Glyphs()) {
        constexpr float capitals = 0.7f; // height of capital letters, as a fraction of the font size
        const Vector2 a = rectangle.LocalToScreen(letter.pen);
        const Vector2 b = rectangle.LocalToScreen(letter.pen + Vector2(letter.glyph->advance, capitals) * size);
        const Rect box = Rect::FromMinMax(glm::min(a, b), glm::max(a, b));
        seen.whole = BoxAround(seen.whole, box);
        if (!room.Contains(box.Centre())) continue;
        seen.box =
            BoxAround(seen.box, Rect::FromMinMax(glm::max(box.Min(), room.Min()), glm::min(box.Max(), room.Max())));
        seen.letters.push_back({box, letter.glyph->colour ? ToColour(*letter.glyph->colour) : text.GetColour()});
    }
    return seen;
}

std::vector<SeenText> TextsIn(const Object& shown) {
    std::vector<SeenText> texts;
    for (const Ref<Text> text : shown.FindAllBelow<Text>()) {
        if (!text->Enabled()) continue;
        SeenText seen = Look(*text);
        if (!seen.letters.empty() && seen.alpha * text->Alpha() > 0.1f && seen.box.width > 0 && seen.box.height > 0)
            texts.push_back(std::move(seen));
    }
    return texts;
}

constexpr Colour signal{1, 0, 1}; // nothing in the game has this colour

// Three pictures of a screen. Texts have the signal colour, so that the test sees which of their pixels are covered.
struct Pictures {
    Picture all, withoutTexts, textsAlone;
};

// Changes the colours of graphics, and restores them when it is destroyed.
class Recolouring {
public:
    void Add(Graphic& graphic, Colour colour) {
        m_before.push_back({graphic, graphic.GetColour(), {}});
        graphic.SetColour(colour);
    }
    void AddWithOutline(Text& text, Colour colour) {
        Add(text, colour);
        m_before.back().outline = text.OutlineColour();
        text.SetOutlineColour(colour);
    }
    ~Recolouring() {
        for (const Before& before : m_before | std::views::reverse) {
            if (!before.graphic) continue;
            before.graphic->SetColour(before.colour);
            if (before.outline) before.graphic.As<Text>()->SetOutlineColour(*before.outline);
        }
    }

private:
    struct Before {
        Ref<Graphic> graphic;
        Colour colour;
        std::optional<Colour> outline;
    };
    std::vector<Before> m_before;
};

Pictures Take(const std::vector<SeenText>& texts, const std::function<Picture()>& takePicture) {
    // Graphics below a text in the hierarchy, such as the stroke through an old price, are part of the text.
    const auto isPartOfAText = [&](const Graphic& graphic) {
        const Ref<Text> text = graphic.GetObject().FindAbove<Text>();
        return text && std::ranges::find(texts, text, &SeenText::text) != texts.end();
    };
    std::vector<Ref<Graphic>> parts, others;
    for (const Ref<Graphic>& graphic : Scene::FindAll<Graphic>())
        (isPartOfAText(*graphic) ? parts : others).push_back(graphic);

    Pictures pictures;
    Recolouring inks;
    for (const SeenText& seen : texts) inks.AddWithOutline(*seen.text, signal);
    pictures.all = takePicture();
    {
        Recolouring hidden;
        for (const Ref<Graphic>& graphic : others) hidden.Add(*graphic, graphic->GetColour().WithAlpha(0));
        pictures.textsAlone = takePicture();
    }
    for (const Ref<Graphic>& graphic : parts) inks.Add(*graphic, graphic->GetColour().WithAlpha(0));
    pictures.withoutTexts = takePicture();
    return pictures;
}

float Difference(Colour32 a, Colour32 b) {
    return float(std::max({std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)})) / 255;
}

template <class Visit> void VisitPixels(const Rect& box, const Picture& picture, const Visit& visit) {
    const float scale = float(picture.height) / float(Screen::Height());
    const int right = std::min(int(box.XMax() * scale), picture.width - 1);
    const int top = std::min(int(box.YMax() * scale), picture.height - 1);
    for (int y = std::max(int(box.y * scale), 0); y <= top; ++y)
        for (int x = std::max(int(box.x * scale), 0); x <= right; ++x) visit(x, y);
}

bool IsCovered(const SeenText& seen, const Pictures& pictures) {
    if (seen.alpha < 1) return false;
    const Colour32 ink = ToColour32(signal);
    for (const SeenText::Letter& letter : seen.letters) {
        int inked = 0, covered = 0;
        VisitPixels(letter.box, pictures.all, [&](int x, int y) {
            if (Difference(pictures.textsAlone.At(x, y), ink) > 0.3f) return;
            ++inked;
            covered += Difference(pictures.all.At(x, y), pictures.withoutTexts.At(x, y)) < 0.1f;
        });
        if (covered > 1 && covered * 12 > inked) return true;
    }
    return false;
}

// Returns the face of a panel, without the thick foot that some panels have.
Rect FaceOf(const Image& panel) {
    const Rectangle& rectangle = Rectangle::Of(panel);
    Rect face = rectangle.ScreenBounds();
    const Vector4& border = panel.ShownSprite()->Border();
    const float foot = std::max(border.y - border.x, 0.0f) * face.height / rectangle.Height();
    face.SetYMin(face.y + foot);
    return face;
}

// Returns the panel behind a text: the smallest image that contains the middle of the text. Returns null if this image
// is not a panel, because a text may stand anywhere on other images.
Ref<Image> PanelOf(const SeenText& seen, const Object& shown) {
    Ref<Image> smallest;
    float itsArea = infinity;
    shown.Walk(Include::Active, [&](Object& object) {
        if (&object == &seen.text->GetObject()) return false;
        const Ref<Image> image = FindActive<Image>(object);
        if (!image || !image->ShownSprite() || image->Alpha() < 0.3f) return true;
        const Rect box = Rectangle::Of(object).ScreenBounds();
        if (box.width * box.height >= itsArea || !box.Contains(seen.box.Centre())) return true;
        smallest = image;
        itsArea = box.width * box.height;
        return true;
    });
    return smallest && smallest->ShownSprite()->Border() != Vector4() ? smallest : nullptr;
}

// Returns true if 3 to 30 percent of a text lie outside of its panel. More is no fault, because some labels hang half
// over the edge of their button by design.
bool SticksOutOf(const Rect& panel, const SeenText& seen) {
    const Vector2 inside = glm::min(panel.Max(), seen.box.Max()) - glm::max(panel.Min(), seen.box.Min());
    const float share = inside.x * inside.y / (seen.box.width * seen.box.height);
    return share > 0.7f && share < 0.97f;
}

// Returns true if a text reaches over the edge of its background, or over a picture there. Texts with an outline may do
// so.
bool LeavesItsGround(const SeenText& seen, const Pictures& pictures) {
    if (seen.text->Outline() > 0) return false;
    std::vector<float> luminances;
    VisitPixels(seen.box, pictures.all, [&](int x, int y) {
        luminances.push_back(Luminance(ToColour(pictures.withoutTexts.At(x, y))) + 0.05f);
    });
    if (luminances.empty()) return false;
    const auto median = luminances.begin() + luminances.size() / 2;
    std::ranges::nth_element(luminances, median);
    const float usual = *median;
    const auto differs = [usual](float luminance) { return luminance > 2 * usual || usual > 2 * luminance; };
    return std::ranges::count_if(luminances, differs) * 50 > std::ssize(luminances);
}

bool IsCut(const SeenText& seen) {
    const Object& object = seen.text->GetObject();
    const Rect room = RoomOf(object);
    bool scrollsAcross = false, scrollsDown = false;
    for (Ref<const Object> above = object; above; above = above->Parent())
        if (const Ref<ScrollView> view = above->Find<ScrollView>()) {
            // A view that doesn't scroll vertically counts as horizontal, even if only code can scroll it.
            scrollsAcross |= !view->Scrolls(Axis::Vertical);
            scrollsDown |= view->Scrolls(Axis::Vertical);
        }
    const bool cutAcross = seen.whole.x < room.x - 1 || seen.whole.XMax() > room.XMax() + 1;
    const bool cutDown = seen.whole.y < room.y - 1 || seen.whole.YMax() > room.YMax() + 1;
    return (cutAcross && !scrollsAcross) || (cutDown && !scrollsDown);
}

bool RunIntoEachOther(const SeenText& a, const SeenText& b) {
    if (!a.box.Overlaps(b.box)) return false;
    for (const SeenText::Letter& one : a.letters)
        for (const SeenText::Letter& other : b.letters)
            if (one.box.Overlaps(other.box)) return true;
    return false;
}

// Returns the contrast between the letters and their outline. If they have no outline, compares them with the
// background. Returns the median of all letters, because something may cover a few of them.
std::optional<float> ContrastIn(const SeenText& seen, const Pictures& pictures) {
    std::vector<float> contrasts;
    bool isSeen = false;
    for (const SeenText::Letter& letter : seen.letters) {
        const Vector2 pixel = letter.box.Centre() * (float(pictures.all.height) / float(Screen::Height()));
        const int x = int(pixel.x), y = int(pixel.y);
        if (x < 1 || y < 1 || x + 1 >= pictures.all.width || y + 1 >= pictures.all.height) continue;
        for (int near = 0; near < 9; ++near) {
            const int nearX = x - 1 + near % 3, nearY = y - 1 + near / 3;
            isSeen |= pictures.all.At(nearX, nearY) != pictures.withoutTexts.At(nearX, nearY);
        }
        const Colour behind =
            seen.text->Outline() > 0 ? seen.text->OutlineColour() : ToColour(pictures.withoutTexts.At(x, y));
        contrasts.push_back(ContrastOf(Lerp(behind, letter.ink, letter.ink.a * seen.alpha), behind));
    }
    if (!isSeen) return {};
    const auto median = contrasts.begin() + contrasts.size() / 2;
    std::ranges::nth_element(contrasts, median);
    return *median;
}

std::vector<std::string> TextFaultsIn(const Object& shown, const std::function<Picture()>& takePicture) {
    std::vector<std::string> faults;
    for (const Ref<Text> text : shown.FindAllBelow<Text>())
        if (ReadsLikeCode(text->GetText()))
            faults.push_back("shows \"" + text->GetText() + "\": " + text->GetObject().Path());

    for (const Ref<ParticleEffect>& confetti : Scene::FindAll<ParticleEffect>()) confetti->StopAndClear();
    const std::vector<SeenText> texts = TextsIn(shown);
    const Pictures pictures = Take(texts, takePicture);
    for (const SeenText& seen : texts) {
        const std::optional<float> contrast = ContrastIn(seen, pictures);
        if (!contrast) continue; // the text is hidden
        const SeenText now = Look(*seen.text);
        // Skip texts that are still moving or fading.
        if (glm::distance(now.box.Min(), seen.box.Min()) > 2 || now.alpha != seen.alpha) continue;
        const std::string name = fmt::format("{} (\"{}\")", seen.text->GetObject().Path(), seen.text->GetText());
        if (*contrast < leastContrast) faults.push_back(fmt::format("too pale to read, {:.1f}: {}", *contrast, name));
        if (IsCut(seen)) faults.push_back("cut off: " + name);
        if (IsCovered(seen, pictures)) faults.push_back("covered: " + name);
        const Ref<Image> panel = PanelOf(seen, shown);
        if ((panel && SticksOutOf(FaceOf(*panel), seen)) || LeavesItsGround(seen, pictures))
            faults.push_back("leaves its ground: " + name);
        for (const SeenText& other : texts)
            if (&other > &seen && RunIntoEachOther(seen, other))
                faults.push_back(fmt::format("runs into {}: {}", other.text->GetObject().Path(), name));
    }
    return faults;
}

}

// Changes the size of the screen. The notch and the banner become space that every safe zone must leave free.
void SwitchTo(const Display& display) {
    Window::SetSize(display.width, display.height);
    BannerVisibilityManager& banner = *ProcessManager::GetSystem<BannerVisibilityManager>();
    banner.OnRestoreInitialCanvasBounds();
    banner.OnCanvasBoundsChanged({.top = display.notch, .bottom = display.banner});
}

std::vector<std::string> FaultsIn(const Object& shown, const Display& display,
                                  const std::function<Picture()>& takePicture) {
    std::vector<std::string> faults = ButtonFaultsIn(shown, display);
    std::ranges::copy(TooSmallIn(shown), std::back_inserter(faults));
    std::ranges::copy(TextFaultsIn(shown, takePicture), std::back_inserter(faults));
    return faults;
}
