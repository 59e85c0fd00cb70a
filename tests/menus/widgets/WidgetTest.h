/*
 * Base fixture for widget tests: it sets up an upright window, the packaged texts, the time and
 * interface objects and a page, in that order. Tests put copies of assets into m_content with
 * Place, or at the top level with Make, and touch them with Tap.
 */
#pragma once
#include "common/time/IndependantTimeDelta.h"
#include "common/ui/layout/SetCanvasBounds.h"
#include "engine/assets/Package.h"
#include "engine/device/Input.h"
#include "engine/device/Window.h"
#include "engine/ui/Canvas.h"
#include "shell/stacks/ScreensTest.h"
#include "support/FlowText.h"
#include "support/PackagedTexts.h"

// Test fixture with an empty page that is shown, and with the objects that widgets need. All come from the game's
// content.
class WidgetTest : public ScreensTest {
protected:
    static constexpr Vector2 middle{0.5f, 0.5f};

    static Object& Make(std::string_view name) { return Package::Load<Object>(name)->Copy(); }
    Object& Place(std::string_view name) { return Package::Load<Object>(name)->Copy(m_content); }

    // The place is a share of the screen. A frame runs after each half, so that press and release
    // are seen separately.
    void Tap(Vector2 place = middle) {
        Input::PutFingerDown(0, place);
        RunFrames(1);
        Input::LiftFinger(0);
        RunFrames(1);
    }

    // Must stay above m_page, because MakePage hands it over while the members are still being
    // initialised.
    SetCanvasBounds::ICanvasBoundsHandler m_banner;
    Object& m_page = MakePage();
    Object& m_content = *m_page.FindChild("SafeZone/Content");

private:
    Object& MakePage() {
        Window::SetSize(720, 1280);
        LoadPackagedTexts();
        SetCanvasBounds::SetCanvasBoundHandler(m_banner);
        Object::Make("Time").Add<IndependantTimeDelta>();
        for (const char* single : {"ui_input", "ui_effects", "ui_sounds"}) Make(single);
        Object& page = Make("page");
        page.Get<Canvas>().SetEnabled(true);
        return page;
    }
};
