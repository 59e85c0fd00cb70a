/*
 * Draws whole frames of a canvas and compares single pixels with expected colours. A black image
 * fills the canvas first, so a point reads "000" until something is drawn over it. Many tests
 * change one thing and look at the very next frame, which catches changes that fail to trigger a
 * redraw. Others count draw calls or examine an image's vertices directly, and the last one sends
 * finger input to the developer GUI.
 */
#include "ScreenTest.h"
#include "engine/graphics/assets/SpriteAtlas.h"
#include "engine/graphics/renderers/Painter.h"
#include "engine/particles/ParticleEffect.h"
#include "engine/text/Unicode.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/effects/Outline.h"
#include "engine/ui/gui/Gui.h"
#include "engine/ui/text/SceneText.h"

using namespace engine;

namespace {

class GuiUser : public Component {
public:
    // The panel and the row last as long as their variables, so what is created between them and
    // the end of the method lies inside. The row closes before the panel. Dragging the panel
    // writes its new place to rect, which must therefore outlive the frame.
    void Draw() {
        const Gui::Panel panel("Console", rect);
        const Gui::SideBySide row;
        Gui::Label("<color=red>Errors</color>");
        Gui::FlexibleSpace();
        clicks += Gui::Button("Clear", {.size = {60, 30}});
    }

    Rect rect{0, 0, 200, 100};
    int clicks = 0;
    DESCRIBE(GuiUser, Component)
};
REGISTER_TYPE(GuiUser);

// Takes each three vertices as a triangle and adds half the length of the cross product of two
// sides. Winding doesn't matter, and overlapping triangles count twice, so an overlap shows as too
// large an area.
float AreaOf(const UiVertices& vertices) {
    float area = 0;
    for (std::size_t i = 0; i < vertices.size(); i += 3)
        area += glm::length(glm::cross(vertices[i + 1].position - vertices[i].position,
                                       vertices[i + 2].position - vertices[i].position)) /
                2;
    return area;
}

}

class CanvasPictures : public ScreenTest {
protected:
    CanvasPictures() {
        // The canvas measures 1280 by 1920, so one pixel covers 4 by 4 canvas units.
        Window::SetSize(320, 480);
        Plain({}, {1280, 1920}, Colours::black);
    }

    Image& Plain(Vector2 corner, Vector2 size, Colour colour, Ref<Component> parent = {}) {
        Image& image = Add<Image>(Box(corner, size, parent));
        image.SetSprite(Sprite::Plain());
        image.SetColour(colour);
        return image;
    }
    // Draws a frame and returns the colour at a point of the canvas, such as "021". Each digit is a channel: 0, 1
    // (half) or 2 (full).
    std::string ColourAt(Vector2 point) {
        // The picture must be requested before the frame runs and can be taken only afterwards.
        Window::RequestPicture();
        RunFrames(1);
        const FramePixels frame = Window::TakePicture().value();
        // Four bytes make a pixel, of which the first three are kept. Point (640, 960) is column
        // 160 of row 240. A point must lie below 1280 in x, or it would read from the next row.
        std::string colour = frame.rgba.substr((int(point.y / 4) * frame.width + int(point.x / 4)) * 4, 3);
        // A char may be signed, so 255 would count as -1 without the cast. 128 / 127.5 rounds to 1
        // and 255 / 127.5 to 2.
        for (char& channel : colour) channel = char('0' + RoundToInt(std::uint8_t(channel) / 127.5));
        return colour;
    }
};

TEST_F(CanvasPictures, ShowEveryChangeInTheNextFrame) {
    const Vector2 point(150, 150);
    Rectangle& frame = Box({}, {400, 400});
    auto& group = Add<CanvasGroup>(frame);
    Image& red = Plain({}, {200, 200}, Colours::red, frame);
    Image& green = Plain({}, {200, 200}, Colours::green, frame);
    // Each step builds on the ones before, so their order matters. The colour set while the group
    // is invisible must appear once the group is disabled. Later the frame is cut to 120 units,
    // short of the point at x = 150, and moving it by 50 brings the point back inside.
    const struct {
        std::function<void()> change;
        const char* colour;
    } steps[] = {
        {[] {}, "020"},
        {[&] { red.GetObject().MoveLast(); }, "200"},
        {[&] { red.SetColour(Colours::blue); }, "002"},
        {[&] { red.GetObject().SetLocalScale({0.2f, 0.2f, 1}); }, "020"},
        {[&] { Add<Canvas>(green); }, "020"},
        {[&] { group.SetAlpha(0.5f); }, "010"},
        {[&] { group.SetAlpha(0); }, "000"},
        {[&] { green.SetColour(Colours::cyan); }, "000"},
        {[&] { group.SetEnabled(false); }, "022"},
        {[&] { Add<Clipper>(frame); }, "022"},
        {[&] { frame.SetUpperRightOffset({120, 400}); }, "000"},
        {[&] { frame.SetAnchoredPosition(frame.AnchoredPosition() + Vector2(50, 0)); }, "022"},
        {[&] { green.SetFill(0.4f); }, "000"},
        {[&] { green.SetFill(0.6f); }, "022"},
        {[&] { green.GetObject().Get<Canvas>().SetEnabled(false); }, "000"},
        {[&] { green.GetObject().Get<Canvas>().RemoveNow(); }, "022"},
        {[&] { green.GetObject().Destroy(); }, "000"},
    };
    for (int step = 0; const auto& [change, colour] : steps) {
        change();
        EXPECT_EQ(ColourAt(point), colour) << "step " << step;
        ++step;
    }
}

TEST_F(CanvasPictures, DownloadedParticlesStayBelowTheNextPage) {
    auto& page = Make<Canvas>();
    // This is the first order above those that downloaded content may reach.
    page.SetSortingOrder(Canvas::highestDownloadedOrder + 1);
    Plain({}, {1280, 1920}, Colours::red, page);
    auto& effect = AddAuthored<ParticleEffect>(
        Object::Make("Effect", m_canvas->GetObject()),
        "{ automatic: true, burst: 1, life: 9, speed: 0, size: 500, sortingLayer: 1, sortingOrder: 9999 }");
    // This is the middle of the 320 by 480 window, seen at canvas point (640, 960).
    effect.GetObject().SetPosition({160, 240, 0});
    EXPECT_EQ(ColourAt({640, 960}), "222");
    // The authored order of 9999 put the particle above the page. Once it is marked, its order is
    // limited and the page covers it, but it is still drawn, as disabling the page shows.
    effect.GetObject().MarkDownloaded();
    EXPECT_EQ(ColourAt({640, 960}), "200");
    page.SetEnabled(false);
    EXPECT_EQ(ColourAt({640, 960}), "222");
}

TEST_F(CanvasPictures, ALabelHasItsFaceOverOutlineOverShadow) {
    Add<Text>(
        Box({0, 0}, {1280, 1920}),
        "{ text: I, size: 800, outline: 60, outlineColour: [1, 0, 0], shadow: [200, 0], shadowColour: [0, 0, 1] }");
    // The points go from left to right across the letter: nothing, outline, face, outline, and the
    // shadow that is moved 200 to the right.
    for (const auto& [x, colour] : {std::pair(400, "000"), {535, "200"}, {640, "222"}, {745, "200"}, {900, "002"}})
        EXPECT_EQ(ColourAt({x, 960}), colour) << x;
}

TEST_F(CanvasPictures, ATextStandsInTheScene) {
    // The canvas with its black image would otherwise hide the scene.
    m_canvas->SetEnabled(false);
    AddAuthored<Camera>(Object::Make("Camera"), "{ background: [0, 0, 0] }").GetObject().SetPosition({0, 0, -2});
    auto& sign = AddAuthored<SceneText>(Object::Make("Sign"), "{ text: I }");
    EXPECT_EQ(ColourAt({640, 960}), "222");
    sign.SetColour(Colours::red);
    EXPECT_EQ(ColourAt({640, 960}), "200");
}

// Puts an image over a green scene with a text, and over another text on the same canvas.
TEST_F(CanvasPictures, DrawNothingBelowAnOpaqueImageThatFillsTheScreen) {
    // Removes the black image, which would hide the green scene in every case.
    m_canvas->GetObject().FirstChild()->Destroy();
    AddAuthored<Camera>(Object::Make("Scene"), "{ background: [0, 1, 0] }").GetObject().SetPosition({0, 0, -2});
    AddAuthored<SceneText>(Object::Make("Sign"), "{ text: I }");
    // This camera comes after the scene's and, with an empty culling mask, adds only the canvas to
    // the picture.
    auto& screens = AddAuthored<Camera>(Object::Make("Screens"), "{ orthographic: true, order: 1, cullingMask: [] }");
    screens.GetObject().SetPosition({0, 0, -10});
    m_canvas->SetCamera(screens);
    Add<Text>(Box({}, {400, 400}), "{ text: I }");

    // One draw means only the image was drawn. Three are the text in the scene, the text on the
    // canvas and the image. A half transparent red over green gives "110", adding the two gives
    // "220", and "020" is the scene showing where the image doesn't cover it.
    const struct {
        const char* look;
        std::function<void(Image&, Rectangle& parent)> change;
        const char* colour;
        int draws;
    } cases[] = {
        {"opaque", [](Image&, Rectangle&) {}, "200", 1},
        {"half transparent", [](Image& image, Rectangle&) { image.SetAlpha(0.5f); }, "110", 3},
        {"fading", [](Image&, Rectangle& parent) { Add<CanvasGroup>(parent).SetAlpha(0.5f); }, "110", 3},
        {"too narrow", [](Image& image, Rectangle&) { image.GetRectangle().SetSize({1260, 1920}); }, "020", 3},
        {"turned", [](Image& image, Rectangle&) { image.GetObject().SetLocalRotation(FromEuler(0, 0, 45)); }, "020", 3},
        {"clipped", [](Image&, Rectangle& parent) { Add<Clipper>(parent).GetRectangle().SetSize({1260, 1920}); }, "020",
         3},
        {"added", [](Image& image, Rectangle&) { image.SetMaterial(Material::Make(Shader::InterfaceAdditive)); }, "220",
         3},
        {"erased",
         [](Image& image, Rectangle&) { image.GetTexture()->Write(0, 0, 1, 1, std::array<std::uint8_t, 4>{}); }, "020",
         3},
    };
    for (const auto& [look, change, colour, draws] : cases) {
        Rectangle& parent = Box({}, {1280, 1920});
        Image& image = Plain({}, {1280, 1920}, Colours::red, parent);
        // Each case gets its own white pixel, so that the erased case can overwrite it without
        // changing the sprite other images use.
        image.SetSprite(Sprite::Covering(Texture::FromPicture(Picture::Filled(1, 1, {255, 255, 255, 255}), {})));
        // Drawing once before the change makes sure the image already hides the rest, so the next
        // frame must take that back.
        EXPECT_EQ(ColourAt({}), "200") << "before it is " << look;
        EXPECT_EQ(Shared<Painter>().DrawCalls(), 1) << "before it is " << look;
        change(image, parent);
        EXPECT_EQ(ColourAt({1270, 1910}), colour) << look;
        EXPECT_EQ(Shared<Painter>().DrawCalls(), draws) << look;
        // Otherwise this image would still lie over the scene in the next case.
        parent.GetObject().Destroy();
    }
}

TEST_F(CanvasPictures, ATextInTheSceneThatFillsTheGlyphAtlasHidesNoOther) {
    AddAuthored<Camera>(Object::Make("Scene"), "{}").GetObject().SetPosition({0, 0, -2});
    auto& screens = AddAuthored<Camera>(Object::Make("Screens"), "{ orthographic: true, order: 1, cullingMask: [] }");
    screens.GetObject().SetPosition({0, 0, -10});
    m_canvas->SetCamera(screens);
    Add<Text>(Box({}, {1280, 1920}), "{ text: I, size: 1280 }");
    EXPECT_EQ(ColourAt({640, 960}), "222");
    std::string everyLetter;
    // The characters all differ, so none can reuse the glyph of another, and together they crowd
    // the atlas that already holds the huge letter of the canvas.
    for (char32_t letter = 0x4E00; letter < 0x4E00 + 400; ++letter) AppendCharacter(everyLetter, letter);
    AddAuthored<SceneText>(Object::Make("Sign"), "{}").SetText(everyLetter);
    m_canvas->GetObject().FirstChild()->Destroy(); // the black image, which hides the scene
    EXPECT_EQ(ColourAt({640, 960}), "222");
}

TEST_F(CanvasPictures, RowsOfPicturesAndLabelsShareTheirDraws) {
    // Pictures and labels alternate in the hierarchy, but the rows are 180 apart and 150 high. As
    // they don't overlap, all pictures can be drawn before all labels without changing the result.
    for (int row = 0; row < 10; ++row)
        Add<Text>(Box({}, {400, 150}, Plain({0, row * 180}, {400, 150}, Colours::blue)), "{ text: Row }");
    ColourAt({});
    EXPECT_EQ(Shared<Painter>().DrawCalls(), 2);
}

TEST_F(CanvasPictures, AFillCoversItsShare) {
    // Bounds are relative to the centre of the image. An eighth clockwise from the top is the
    // triangle (0, 0), (0, 50), (50, 50), with area 1250, while its bounds take up the whole upper
    // right quarter. A share that isn't a number must give no vertices.
    const struct {
        Image::FillFrom from;
        float share;
        Rect bounds;
        float area;
    } cases[] = {
        {Image::FillFrom::Left, 0.25f, {-50, -50, 25, 100}, 2500},
        {Image::FillFrom::Top, 0.25f, {-50, 25, 100, 25}, 2500},
        {Image::FillFrom::Clockwise, 0.125f, {0, 0, 50, 50}, 1250},
        {Image::FillFrom::Anticlockwise, 0.5f, {-50, -50, 50, 100}, 5000},
        {Image::FillFrom::Clockwise, 0.75f, {-50, -50, 100, 100}, 7500},
        {Image::FillFrom::Left, std::nanf(""), {}, 0},
    };
    Image& image = Plain({}, {100, 100}, Colours::white);
    for (const auto& [from, share, bounds, area] : cases) {
        image.SetFillFrom(from);
        image.SetFill(share);
        EXPECT_THAT(BoundsOf(image.Vertices()), IsAbout(bounds)) << share;
        EXPECT_NEAR(AreaOf(image.Vertices()), area, 1) << share;
    }
}

TEST_F(CanvasPictures, EffectsPutTheirCopiesBehind) {
    Image& image = Plain({}, {100, 100}, Colours::white.WithAlpha(0.5f));
    Add<Outline>(image, "{ distance: [2, 3], colour: [1, 0, 0] }");
    // Four shifted copies and the image itself have six vertices each. The image comes last and so
    // lies on top.
    ASSERT_EQ(image.Vertices().size(), 5 * 6);
    EXPECT_THAT(BoundsOf(image.Vertices()), IsAbout(Rect{-52, -53, 104, 106}));
    // The outline takes over the image's half transparency.
    EXPECT_EQ(image.Vertices().front().colour, (Colour32{255, 0, 0, 128}));
    EXPECT_EQ(image.Vertices().back().colour, (Colour32{255, 255, 255, 128}));
}

TEST_F(CanvasPictures, AnImageAppearsWhenItsAtlasArrives) {
    std::vector<SpriteAtlas::Answer> requests;
    SpriteAtlas::OnRequest().Add(*m_canvas,
                                 [&](const std::string&, SpriteAtlas::Answer answer) { requests.push_back(answer); });
    // Both images want the same atlas, and only one request may result.
    for (int i = 0; i < 2; ++i) Add<Image>(Box({}, {100, 100}), "{ atlas: store, spriteName: gem }");
    EXPECT_EQ(ColourAt({50, 50}), "000");
    // Stops the test here if nothing was requested, since front() on an empty vector is undefined.
    ASSERT_EQ(requests.size(), 1);

    auto& atlas = Asset::Make<SpriteAtlas>();
    // The cast isn't checked, so the type must match that of the member exactly.
    static_cast<std::vector<SpriteAtlas::Entry>*>(FindMember(atlas, "sprites").Field())
        ->push_back({"gem", Sprite::Plain()});
    requests.front()(atlas);
    EXPECT_EQ(ColourAt({50, 50}), "222");
}

TEST_F(CanvasPictures, TheDeveloperGuiDrawsAboveAndTakesTaps) {
    auto& user = Make<GuiUser>();
    // One GUI unit is now one pixel, so the points below can be given in window pixels.
    Gui::SetScale(1);
    Gui::Add(user, Bind<&GuiUser::Draw>(&user));
    Plain({}, {1280, 1920}, Colours::white);
    const auto drag = [&](Vector2 from, Vector2 to) {
        // Fingers are placed by shares of the window with y going up, while GUI points count down
        // from the top.
        const auto share = [](Vector2 point) { return Vector2(point.x / 320, 1 - point.y / 480); };
        Input::PutFingerDown(0, share(from));
        // Each stage of the touch gets a frame of its own, so the GUI sees the finger down, moved
        // and lifted.
        ColourAt({});
        Input::MoveFinger(0, share(to));
        ColourAt({});
        Input::LiftFinger(0);
        ColourAt({});
    };
    ColourAt({});
    // This is GUI point (100, 90), inside the panel, which darkens the white image behind it.
    EXPECT_EQ(ColourAt({400, 1560}), "001");
    // A movement of one pixel still counts as a tap.
    drag({170, 45}, {171, 45});
    EXPECT_EQ(user.clicks, 1);
    // Pulling the title by (30, 50) moves the panel by as much.
    drag({100, 10}, {130, 60});
    EXPECT_NEAR(user.rect.x, 30, 1);
    EXPECT_NEAR(user.rect.y, 50, 1);
}
