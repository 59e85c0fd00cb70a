#include "ScreenTest.h"
#include "engine/device/Device.h"
#include "engine/scene/NamedMember.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/layout/LineLayout.h"
#include "engine/ui/layout/SizeFitter.h"
#include "engine/ui/pointers/Button.h"
#include "engine/ui/pointers/HitTest.h"
#include "engine/ui/pointers/InputField.h"
#include "engine/ui/pointers/PointerCallbacks.h"

using namespace engine;

namespace {

struct Heard {
    std::string text;
};

class PointerSpy : public Component, public PointerHandler {
public:
    PointerEvents Handles() const override { return m_handles; }
    void OnPointerEnter(const PointerEvent&) override { Note("enter"); }
    void OnPointerExit(const PointerEvent&) override { Note("exit"); }
    void OnPointerDown(const PointerEvent&) override { Note("down"); }
    void OnPointerUp(const PointerEvent&) override { Note("up"); }
    void OnPointerClick(const PointerEvent& event) override {
        Note(event.pressTarget == Ref(GetObject()) ? "click" : "stray");
    }
    void OnBeginDrag(const PointerEvent&) override { Note("begin"); }
    void OnDrag(const PointerEvent&) override { Note("drag"); }
    void OnEndDrag(const PointerEvent&) override { Note("end"); }
    void OnSelect(const PointerEvent&) override { Note("select"); }
    void OnDeselect(const PointerEvent&) override { Note("deselect"); }

private:
    void Note(std::string_view event) { Shared<Heard>().text += fmt::format("{}:{} ", Name(), event); }

    PointerEvents m_handles = PointerEvents::None;
    DESCRIBE(PointerSpy, Component, m_handles)
};
REGISTER_TYPE(PointerSpy);

}

class PointerInput : public ScreenTest {
protected:
    Rectangle& Touchable(std::string name, Vector2 corner, Vector2 size, Ref<Component> parent = {}) {
        return Add<Image>(Box(corner, size, parent, std::move(name))).GetRectangle();
    }
    static std::string NameAt(Vector2 point) { return HitAt(point) ? HitAt(point)->Name() : ""; }
};

TEST_F(PointerInput, EventsComeInTheirOrder) {
    // A is a button by itself. B is a button in a list that can be dragged.
    const Vector2 onA(50, 50), onB(550, 50), nowhere(300, 900);
    Ref<Rectangle> a;
    const struct {
        std::function<void()> act;
        const char* heard;
    } cases[] = {
        {[&] { Tap(onA); }, "A:enter A:down A:up A:click "},
        {[&] {
             Tap(onA);
             PointerSystem::Select(a->GetObject());
             Down(onB);
             Up();
         },
         "A:enter A:down A:up A:click A:select A:exit B:enter A:deselect B:down B:up B:click "},
        {[&] {
             Down(onA);
             Move(nowhere);
             Up();
         },
         "A:enter A:down A:exit A:up "},
        {[&] {
             Down(onA);
             Move(nowhere);
             Move(onA);
             Up();
         },
         "A:enter A:down A:exit A:enter A:up A:click "},
        {[&] {
             Down(onB);
             Move(onB + 5.0f);
             Up();
         },
         "B:enter B:down B:up B:click "},
        {[&] {
             Down(onB);
             Move(onB + 20.0f);
             Move(onB);
             Up();
         },
         "B:enter B:down List:begin B:up List:drag List:drag List:end "},
        {[&] {
             Down(onA);
             Input::CancelTouches();
             RunFrames(1);
         },
         "A:enter A:down A:up "},
        {[&] {
             Down(onA);
             a->GetObject().DestroyNow();
             Move(onA + 1.0f);
             Up();
         },
         "A:enter A:down "},
        {[&] {
             Down(onA);
             Touchable("Block", {}, {200, 200});
             Up();
         },
         "A:enter A:down A:up "},
        {[&] {
             Down(onA);
             Down(onB, 1);
             Up();
             Up(1);
         },
         "A:enter A:down B:enter B:down A:up A:click B:up B:click "},
        {[&] {
             PointerSystem::Click(a->GetObject());
             a->GetObject().SetActive(false);
             PointerSystem::Click(a->GetObject());
         },
         "A:click "},
    };
    for (const auto& [act, heard] : cases) {
        const char* button = "{ handles: [Hover, Press, Click, Selection] }";
        a = Add<PointerSpy>(Box({}, {100, 100}, {}, "A"), button).GetObject().Get<Rectangle>();
        Touchable("Face", {}, {100, 100}, a);
        auto& list = Add<PointerSpy>(Box({500, 0}, {400, 400}, {}, "List"), "{ handles: [Drag] }");
        Add<PointerSpy>(Touchable("B", {}, {100, 100}, list), button);
        act();
        EXPECT_EQ(std::exchange(Shared<Heard>().text, {}), heard);
        for (const Ref<Object>& child : m_canvas->GetObject().Children()) child->DestroyNow();
        RunSeconds(0.3); // or the next tap could count as the second half of a double tap
    }
}

TEST_F(PointerInput, ADoubleTapDoesNotGoThrough) {
    std::string heard;
    const auto add = [&](const char* name, Vector2 corner, const std::function<void(Object&)>& act) {
        auto& button = Add<Button>(Touchable(name, corner, {100, 100}));
        button.OnClick().Add(button, [&heard, &button, name, act] {
            heard += name;
            act(button.GetObject());
        });
    };
    add("Below ", {}, [](Object&) {});
    add("Beside ", {100, 0}, [](Object&) {});
    add("Close ", {}, [](Object& button) { button.SetActive(false); });
    add("Next ", {}, [](Object& button) { button.SetLocalPosition({0, 500, 0}); }); // as in a list that scrolls
    Tap({95, 50});
    Tap({95, 50});
    RunFrames(1, /*seconds=*/1);            // a page that opens can take as long
    EXPECT_FALSE(FindTouchPoint("Below ")); // a script of touches has to wait
    Tap({95, 50});
    Tap({150, 50}); // another place
    RunSeconds(0.3);
    Tap({95, 50});
    EXPECT_EQ(heard, "Next Close Beside Below ");
}

TEST_F(PointerInput, TheTopmostThatTakesTouchesIsHit) {
    const Vector2 point(50, 50);
    Rectangle& below = Touchable("Below", {}, {100, 100});
    Rectangle& frame = Box({}, {40, 100});
    Rectangle& above = Touchable("Above", {}, {100, 100}, frame);
    Add<Text>(Box({}, {100, 100}), "{ text: Hi }");
    EXPECT_EQ(NameAt(point), "Above");
    EXPECT_FALSE(FindTouchPoint("Below"));
    EXPECT_EQ(FindTouchPoint("Box/Above"), point);

    const std::function<Component&()> ways[] = {
        [&]() -> Component& { return Add<Clipper>(frame); },
        [&]() -> Component& { return Add<CanvasGroup>(frame, "{ blocksTouches: false }"); },
        [&]() -> Component& { return Add<Canvas>(frame, "{ enabled: false }"); },
        [&]() -> Component& { return Add<Canvas>(below, "{ overrideSorting: true, sortingOrder: 1 }"); },
    };
    for (const auto& hide : ways) {
        Component& cause = hide();
        EXPECT_EQ(NameAt(point), "Below") << cause.ToText();
        cause.RemoveNow();
    }
    above.GetObject().SetLocalScale({0, 0, 0});
    EXPECT_EQ(NameAt(point), "Below");

    auto& later = Make<Canvas>();
    Touchable("Later", {}, {100, 100}, later);
    EXPECT_EQ(NameAt(point), "Later");
    later.SetSortingLayer(-1);
    EXPECT_EQ(NameAt(point), "Below");
}

TEST_F(PointerInput, ADownloadedCanvasCoversNothingButItsOwnPlace) {
    auto& page = Make<Canvas>();
    page.SetSortingOrder(Canvas::highestDownloadedOrder + 1);
    Touchable("Page", {}, {100, 100}, page);
    auto& downloaded = Make<Canvas>();
    downloaded.GetObject().MarkDownloaded();
    downloaded.SetSortingOrder(9999);
    Touchable("Downloaded", {}, {100, 100}, downloaded);
    EXPECT_EQ(NameAt({50, 50}), "Page");

    downloaded.GetObject().SetParent(m_canvas->GetObject());
    downloaded.SetOverrideSorting(true);
    auto& nested = Add<Canvas>(Box({}, {100, 100}, downloaded), "{ overrideSorting: true, sortingOrder: 9999 }");
    nested.GetObject().MarkDownloaded();
    Touchable("Nested", {}, {100, 100}, nested);
    EXPECT_EQ(NameAt({50, 50}), "Page");
    page.SetEnabled(false);
    EXPECT_EQ(NameAt({50, 50}), "Nested");
}

TEST_F(PointerInput, AnInputFieldTakesTypingWithinItsLimit) {
    auto& field = Add<InputField>(Touchable("Field", {}, {100, 100}), "{ characterLimit: 3 }");
    std::string heard;
    field.OnChanged().Add(field, [&](std::string text) { heard += text + " "; });
    field.OnEditingEnded().Add(field, [&](std::string text) { heard += text + "! "; });
    Input::Type("lost");
    Tap({50, 50});
    Input::Type("aéñz");
    RunFrames(1);
    Input::PressKey(KeyName::Backspace);
    RunFrames(1);
    Tap({500, 500});
    field.SetText("aé");
    field.SetText("x");
    EXPECT_EQ(heard, "aéñ aé aé! x ");
    EXPECT_FALSE(Input::Typing());
}

TEST_F(PointerInput, AnInputFieldIsEditedAsAtADesk) {
    auto& field = Add<InputField>(Touchable("Field", {}, {100, 100}), "{ characterLimit: 8 }");
    field.SetText("Zoé");
    field.SetFocused(true);
    const auto press = [this](std::initializer_list<KeyName> keys) {
        for (const KeyName key : keys) Input::PressKey(key);
        RunFrames(int(keys.size()) + 1);
        for (const KeyName key : keys) Input::ReleaseKey(key);
        RunFrames(int(keys.size()) + 1);
    };
    using enum KeyName;
    const struct {
        std::vector<KeyName> keys; // pressed and released one after the other
        const char* typed;
        const char* text;
    } steps[] = {
        {{Left, Backspace}, "ë", "Zëé"},
        {{Home, Delete}, "Ch", "Chëé"},
        {{End, Backspace, Right}, "o", "Chëo"},
        {{SelectAll, Copy, Right, Paste}, "", "ChëoChëo"},
        {{Paste}, "x", "ChëoChëo"},
        {{SelectAll, Cut, Paste, Left, Right}, "", "ChëoChëo"},
        {{SelectAll, Left}, "", "ChëoChëo"},
        {{SelectAll}, "new", "new"},
    };
    for (const auto& [keys, typed, text] : steps) {
        for (const KeyName key : keys) press({key});
        Input::Type(typed);
        RunFrames(1);
        EXPECT_EQ(field.GetText(), text);
    }
    press({Shift, Left});
    Input::Type("t");
    RunFrames(1);
    EXPECT_EQ(field.GetText(), "net");
    Device::SetClipboard(" A1-\nB2\t \n");
    press({SelectAll});
    press({Paste});
    EXPECT_EQ(field.GetText(), "A1-B2");
}

TEST_F(PointerInput, ALongTextStaysInItsFieldAroundTheCaret) {
    Rectangle& box = Touchable("Field", {}, {400, 100});
    Text& label = Add<Text>(Box({}, {300, 100}, box), "{ align: left, size: 50 }");
    Rectangle& caret = Box({}, {5, 70}, label);
    auto& field = Add<InputField>(box);
    field.SetLabel(label);
    NamedMember(field, "caretMark").Write(caret);
    const std::string code = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    field.SetText(code);
    const auto isInside = [&] {
        const Rect place = PlaceOf(caret);
        return label.WidthOf(label.GetText()) <= 300 && place.x >= 0 && place.XMax() <= 300.01f;
    };
    EXPECT_TRUE(label.GetText().starts_with("AB"));
    EXPECT_LE(label.WidthOf(label.GetText()), 300);
    field.SetFocused(true);
    EXPECT_TRUE(label.GetText().ends_with("YZ"));
    EXPECT_TRUE(isInside());
    Input::PressKey(KeyName::Home);
    RunFrames(1);
    EXPECT_TRUE(label.GetText().starts_with("AB"));

    for (const bool focused : {true, false}) {
        field.SetText(code);
        field.SetFocused(focused);
        if (focused) Input::PressKey(KeyName::Home);
        RunFrames(1);
        Tap({label.WidthOf("ABC"), 50}); // moves the caret behind "ABC"
        Input::Type("-");
        RunFrames(1);
        EXPECT_TRUE(field.GetText().starts_with("ABC-D")) << field.GetText();
        EXPECT_NEAR(PlaceOf(caret).x, label.WidthOf("ABC-"), 0.1f);
    }
}

class ScrollViews : public PointerInput {
protected:
    ScrollViews() {
        m_content.SetAnchors({0, 1}, {1, 1});
        m_content.SetPivot({0.5f, 1});
        m_content.SetOffsets({}, {});
        Add<Column>(m_content);
        Add<SizeFitter>(m_content, "{ height: PreferredSize }");
        m_view.SetContent(m_content);
        Clock::SetScale(0);
    }
    void AddRows(int count) {
        for (int i = 0; i < count; ++i) Box({}, {100, 500}, m_content);
    }
    void Drag(float from, float to) {
        Down({250, from});
        for (int step = 1; step <= 10; ++step) Move({250, Lerp(from, to, step / 10.0f)});
    }

    static void TurnWheel(Vector2 notches) { Input::TurnWheel(notches, Vector2(250, 500) / Screen::Size()); }

    ScrollView& m_view = Add<ScrollView>(Box({}, {500, 1000}));
    Rectangle& m_content = Box({}, {}, m_view);
};

TEST_F(ScrollViews, GlideOnAndComeToRestWhileTheGameIsPaused) {
    AddRows(20);
    float told = 1;
    m_view.OnScrolled().Add(m_view, [&](Vector2 position) { told = position.y; });
    Drag(200, 500);
    const float released = m_view.Position().y;
    EXPECT_NEAR(released, 1 - 300 / 9000.0f, 0.001f);
    const float speed = m_view.Velocity().y;
    Up();
    EXPECT_NEAR(m_view.Velocity().y, speed, speed * 0.1f);
    RunSeconds(4);
    EXPECT_LT(m_view.Position().y, released - 0.05f);
    EXPECT_EQ(m_view.Position().y, told);
    EXPECT_EQ(m_view.Velocity(), Vector2());
}

TEST_F(ScrollViews, GlideOnAfterAFlickWithinOneFrame) {
    AddRows(20);
    Down({250, 200});
    Input::MoveFinger(0, Vector2(250, 500) / Screen::Size());
    Input::LiftFinger(0);
    RunFrames(1, /*seconds=*/0.5f);
    EXPECT_THAT(m_view.Velocity().y, testing::AllOf(testing::Gt(0), testing::Le(300 / 0.5f)));
}

TEST_F(ScrollViews, ATouchStopsThemAndPressesNothing) {
    AddRows(20);
    int clicks = 0;
    auto& button = Add<Button>(m_view);
    button.OnClick().Add(button, [&] { ++clicks; });
    Add<Image>(m_content);
    Touchable("Beside the content", {400, 0}, {100, 100}, m_view);
    m_view.SetVelocity({0, 3000});
    RunFrames(1);
    Tap({450, 50});
    EXPECT_EQ(std::exchange(clicks, 0), 1);
    Tap({250, 500});
    EXPECT_EQ(m_view.Velocity(), Vector2());
    EXPECT_EQ(clicks, 0);
    Tap({250, 500});
    TurnWheel({0, -2});
    RunFrames(3);
    Tap({250, 500});
    EXPECT_EQ(clicks, 2);
}

TEST_F(ScrollViews, SpringBackWhenPulledOverAnEnd) {
    for (const int rows : {1, 3}) {
        AddRows(rows);
        Drag(900, 300);
        EXPECT_THAT(m_content.AnchoredPosition().y, testing::AllOf(testing::Lt(-50), testing::Gt(-400)));
        Up();
        RunSeconds(1.5);
        EXPECT_NEAR(m_content.AnchoredPosition().y, 0, 0.01f);
        EXPECT_EQ(m_view.Velocity(), Vector2());
    }
}

TEST_F(ScrollViews, ASetPositionCountsNewRowsAndStays) {
    AddRows(4);
    m_view.SetVelocity({0, 900});
    m_view.SetPosition(Axis::Vertical, -0.1f);
    RunSeconds(1);
    EXPECT_NEAR(m_content.AnchoredPosition().y, 1100, 0.01f);
}

TEST_F(ScrollViews, TheWheelScrollsSmoothlyAndStopsAtTheEnds) {
    AddRows(4);
    m_view.SetPosition(Axis::Vertical, 1);
    const auto scrolled = [this] { return m_content.AnchoredPosition().y; };
    TurnWheel({0, -2});
    RunFrames(3);
    EXPECT_THAT(scrolled(), testing::AllOf(testing::Gt(10), testing::Lt(400)));
    RunSeconds(1);
    EXPECT_FLOAT_EQ(scrolled(), 500);
    TurnWheel({0, -9});
    RunFrames(1);
    TurnWheel({0, 1});
    RunSeconds(1);
    EXPECT_FLOAT_EQ(scrolled(), 750);
    EXPECT_EQ(m_view.Velocity(), Vector2());
}

TEST_F(ScrollViews, TheWheelGoesToTheInnermostViewThatCanScroll) {
    AddRows(4);
    Rectangle& inner = *m_content.GetObject().Child(0)->Find<Rectangle>();
    Rectangle& row = Box({}, {100, 500}, inner);
    auto& view = Add<ScrollView>(inner, "{ horizontal: true, vertical: false }");
    view.SetContent(row);
    const auto turn = [this] {
        RunSeconds(1);
        Input::TurnWheel({0, -1}, Vector2(250, 900) / Screen::Size());
        RunSeconds(1);
    };
    turn();
    EXPECT_FLOAT_EQ(m_content.AnchoredPosition().y, 250);
    m_view.SetPosition(Axis::Vertical, 1);
    row.SetSize({900, 500});
    view.SetPosition(Axis::Horizontal, 0);
    turn();
    EXPECT_EQ(m_view.Position(Axis::Vertical), 1);
    EXPECT_FLOAT_EQ(view.Position(Axis::Horizontal), 250 / 800.0f);
}

TEST_F(ScrollViews, TheBarShowsOnlyWhileTheContentOverflows) {
    Rectangle& bar = Box({480, 0}, {20, 1000}, m_view);
    Rectangle& handle = Box({}, {}, bar);
    NamedMember(m_view, "scrollBar").Write(bar);
    NamedMember(m_view, "scrollHandle").Write(handle);
    AddRows(2);
    RunFrames(2);
    EXPECT_FALSE(bar.GetObject().Active());
    AddRows(6);
    RunFrames(2);
    EXPECT_TRUE(bar.GetObject().Active());
    EXPECT_THAT(PlaceOf(handle), IsAbout(Rect{0, 750, 20, 250}));
}

TEST_F(PointerInput, EmptiedCallbacksLeaveTheTouchToTheButtonAbove) {
    auto& button = Add<Button>(Box({}, {100, 100}));
    int clicks = 0;
    button.OnClick().Add(button, [&] { ++clicks; });
    auto& callbacks = Add<PointerCallbacks>(Touchable("Face", {}, {100, 100}, button));
    auto& mark = Object::Make("Mark");
    static_cast<CallbackList<>*>(FindMember(callbacks, "onClick").Field())->authored = {{mark, "SetActive", false}};
    Tap({50, 50});
    EXPECT_FALSE(mark.Active());
    EXPECT_EQ(clicks, 0);
    callbacks.Clear();
    Tap({50, 50});
    EXPECT_EQ(clicks, 1);
}
