#include "ScreenTest.h"
#include "engine/scene/NamedMember.h"

using namespace engine;
using Rectangles = ScreenTest;

TEST_F(Rectangles, EveryScreenOffersAtLeastTheReferenceSize) {
    const struct {
        Vector2 pixels, units;
    } cases[] = {
        {{1080, 1920}, {1280, 2276}}, {{1080, 2400}, {1280, 2844}}, {{1536, 2048}, {1440, 1920}},
        {{1920, 1080}, {3413, 1920}}, {{1, 3}, {1280, 3840}},
    };
    m_canvas->SetEnabled(false);
    Rectangle& page = Box({}, {});
    page.FillParent();
    for (const auto& [pixels, units] : cases) {
        Window::SetSize(pixels.x, pixels.y);
        RunFrames(1);
        EXPECT_EQ(glm::round(page.Size()), units);
        EXPECT_THAT(page.ScreenBounds(), IsAbout(Rect::FromMinMax({}, pixels)));
    }
}

TEST_F(Rectangles, ACameraGivenLaterShowsExactlyTheCanvas) {
    Rectangle& box = Box({100, 200}, {50, 50});
    auto& camera = AddAuthored<Camera>(Object::Make("Camera"), "{ orthographic: true }");
    camera.GetObject().SetPosition({5000, 0, -100});
    Canvas::SetDefaultCamera(camera);
    Window::SetSize(540, 1200);
    RunFrames(1);
    EXPECT_LT(glm::distance(Vector2(camera.WorldToScreen(box.GetObject().Position())), box.LocalToScreen()), 0.01f);
    EXPECT_NEAR(box.LocalToScreen().x, 125 * 540 / 1280.0f, 0.01f);
    camera.SetEnabled(false);
    EXPECT_FALSE(m_canvas->Shown());
}

TEST_F(Rectangles, HangWhereTheyAreAuthored) {
    const struct {
        const char* rect;
        Rect place;
    } cases[] = {
        {"{ at: top right, offset: [-24, -24], size: [160, 100] }", {1096, 1796, 160, 100}},
        {"{ size: [200, 100], at: centre }", {540, 910, 200, 100}},
        {"{ at: bottom, size: [-80, 300] }", {40, 0, 1200, 300}},
        {"{ at: fill, margins: [10, 20, 30, 40] }", {10, 40, 1240, 1860}},
        {"{ at: top, size: [0, 100], margins: 50 }", {50, 1820, 1180, 100}},
        {"{ anchorMin: [-1, 0], anchorMax: [0, 0.5] }", {-1280, 0, 1280, 960}},
    };
    for (const auto& [rect, place] : cases) {
        Object& original = Object::MakeTemplate("Box");
        AddAuthored<Rectangle>(original, rect).NoteLoaded();
        Rectangle::Of(Object::Make("Inner", original)).FillParent();
        Object& copy = original.Copy(m_canvas->GetObject());
        EXPECT_THAT(PlaceOf(copy.Get<Rectangle>()), IsAbout(place)) << rect;
        EXPECT_EQ(copy.FirstChild()->Get<Rectangle>().Size(), place.Size()) << rect;
    }
}

TEST_F(Rectangles, FollowWhoeverMovesTheirObject) {
    Rectangle& parent = Box({}, {400, 400});
    Rectangle& box = Box({10, 10}, {20, 20}, parent);
    Object& object = box.GetObject();
    object.SetLocalPosition(object.LocalPosition() + Vector3(5, 7, 0));
    EXPECT_EQ(box.AnchoredPosition(), Vector2(25, 27));
    EXPECT_THAT(PlaceOf(CopyOf(box, parent.GetObject())), IsAbout(Rect{15, 17, 20, 20}));

    parent.SetSize({800, 800});
    EXPECT_THAT(PlaceOf(box), IsAbout(Rect{15, 17, 20, 20}));
    NamedMember(box, "offset").Write(Vector2(50, 50));
    EXPECT_THAT(PlaceOf(box), IsAbout(Rect{40, 40, 20, 20}));

    const Rect before = box.WorldBounds();
    object.SetParent(m_canvas->GetObject());
    EXPECT_THAT(box.WorldBounds(), IsAbout(before));
    const Vector2 offset = box.AnchoredPosition();
    object.SetParent(parent.GetObject(), Keep::Local);
    EXPECT_EQ(box.AnchoredPosition(), offset);
}
