#include "engine/ui/pointers/PointerSystem.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/device/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/gui/Gui.h"
#include "engine/ui/pointers/HitTest.h"
#include <algorithm>

namespace engine {

REGISTER_TYPE(PointerSystem);

namespace {

using Notice = void (PointerHandler::*)(const PointerEvent&);

PointerHandler* AsHandler(Component& component, PointerEvents kind) {
    auto* handler = component.Active() ? dynamic_cast<PointerHandler*>(&component) : nullptr;
    return handler && HasFlag(handler->Handles(), kind) ? handler : nullptr;
}

Ref<Object> NearestHandler(Ref<Object> object, PointerEvents kind) {
    for (; object; object = object->Parent())
        for (Component* component : object->Components())
            if (AsHandler(*component, kind)) return object;
    return {};
}

void Send(Ref<Object> object, PointerEvents kind, Notice notice, const PointerEvent& event) {
    if (!object) return;
    for (const Ref<Component>& component : object->FindAll<Component>()) {
        PointerHandler* handler = component ? AsHandler(*component, kind) : nullptr;
        if (!handler) continue;
        try {
            (handler->*notice)(event);
        } catch (...) {
            LogCaught("a pointer event");
        }
    }
}

// One touch, from its beginning to its end.
struct Finger {
    void Follow(const Touch& touch) {
        event.position = touch.position;
        event.movement = touch.movement;
        event.hit = HitAt(touch.position);
    }

    void Hover() {
        const Ref<Object> over = NearestHandler(event.hit, PointerEvents::Hover);
        if (over == entered) return;
        Send(std::exchange(entered, over), PointerEvents::Hover, &PointerHandler::OnPointerExit, event);
        Send(over, PointerEvents::Hover, &PointerHandler::OnPointerEnter, event);
    }

    void Press() {
        draggable = NearestHandler(event.hit, PointerEvents::Drag);
        const Ref<ScrollView> list = draggable ? draggable->Find<ScrollView>() : nullptr;
        if (list && list->IsStoppedBy(*event.hit)) return Drag(/*threshold=*/-1); // stops the list, and presses nothing
        if (PointerSystem::IgnoresTap(event.position)) return;
        pressed = NearestHandler(event.hit, PointerEvents::Press);
        clickable = NearestHandler(event.hit, PointerEvents::Click);
        event.pressTarget = pressed ? pressed : clickable;
        Send(pressed, PointerEvents::Press, &PointerHandler::OnPointerDown, event);
    }

    void Release() { Send(std::exchange(pressed, {}), PointerEvents::Press, &PointerHandler::OnPointerUp, event); }

    void Drag(float threshold) {
        if (!draggable) return;
        if (!event.dragging) {
            if (glm::distance(event.position, event.pressPosition) <= threshold) return;
            event.dragging = true;
            Send(draggable, PointerEvents::Drag, &PointerHandler::OnBeginDrag, event);
            if (pressed != draggable) Release();
        }
        Send(draggable, PointerEvents::Drag, &PointerHandler::OnDrag, event);
    }

    void End(bool mayClick) {
        const bool clicks = mayClick && !event.dragging && NearestHandler(event.hit, PointerEvents::Click) == clickable;
        Release();
        if (clicks) Send(clickable, PointerEvents::Click, &PointerHandler::OnPointerClick, event);
        if (event.dragging) Send(draggable, PointerEvents::Drag, &PointerHandler::OnEndDrag, event);
    }

    PointerEvent event;
    Ref<Object> entered, pressed, clickable, draggable;
};

// The current touches and the selected object. All PointerSystems share them, so that nothing is lost when another
// PointerSystem is enabled.
class Pointers : public Tracked {
public:
    Pointers() { World::During(Stage::Pointers, Bind<&Pointers::Dispatch>(this)); }

    std::vector<Ref<PointerSystem>> systems;
    Ref<Object> selected;
    bool changingSelection = false;

    struct {
        Ref<Object> target;
        Vector2 position;
        float secondsLeft = 0; // while above 0, a new touch can be the second half of a double tap
    } lastTap;

private:
    void Dispatch() {
        lastTap.secondsLeft -= std::min(Clock::UnscaledFrameTime(), 0.1f); // the frame that opens a page can be long
        const Ref<PointerSystem> system = PointerSystem::Current();
        if (!system) {
            while (!m_fingers.empty()) End(m_fingers.back(), false);
            return;
        }
        const float threshold = system->DragThreshold();
        for (const Touch& touch : PooledList<Touch>(Input::Touches().begin(), Input::Touches().end())) {
            if (touch.phase == TouchPhase::Began) Begin(touch);
            else if (touch.phase != TouchPhase::Stationary) Continue(touch, threshold);
        }
        if (const Input::Wheel wheel = Input::TurnedWheel(); wheel.notches != Vector2()) Turn(wheel);
    }

    static void Turn(const Input::Wheel& wheel) {
        if (Gui::Covers(wheel.position)) return;
        const Ref<Object> hit = HitAt(wheel.position);
        Send(NearestHandler(hit, PointerEvents::Wheel), PointerEvents::Wheel, &PointerHandler::OnWheel,
             {.position = wheel.position, .wheel = wheel.notches, .hit = hit});
    }

    void Begin(const Touch& touch) {
        if (Gui::Covers(touch.position)) return;
        for (const Finger& ended : m_ended)
            Send(ended.entered, PointerEvents::Hover, &PointerHandler::OnPointerExit, ended.event);
        m_ended.clear();

        Finger& finger = m_fingers.emplace_back(Finger{{.pointer = touch.finger, .pressPosition = touch.position}});
        finger.Follow(touch);
        finger.Hover();
        if (selected && !(finger.event.hit && finger.event.hit->IsBelow(*selected))) PointerSystem::Select({});
        finger.Press();
    }

    void Continue(const Touch& touch, float threshold) {
        const auto finger =
            std::ranges::find(m_fingers, touch.finger, [](const Finger& known) { return known.event.pointer; });
        if (finger == m_fingers.end()) return;
        if (touch.phase == TouchPhase::Cancelled) return End(*finger, false);
        finger->Follow(touch);
        if (touch.movement != Vector2()) {
            finger->Hover();
            finger->Drag(threshold);
        }
        if (touch.phase == TouchPhase::Ended) End(*finger, true);
    }

    void End(Finger& finger, bool mayClick) {
        if (finger.clickable && !finger.event.dragging) lastTap = {finger.clickable, finger.event.position, 0.3f};
        finger.End(mayClick);
        if (finger.entered) m_ended.push_back(finger);
        m_fingers.erase(m_fingers.begin() + (&finger - m_fingers.data()));
    }

    std::vector<Finger> m_fingers;
    // Touches that ended on an object. The object's OnPointerExit() is called only when the next touch begins, because
    // an earlier call would cut off a button's release animation.
    std::vector<Finger> m_ended;
};

}

Ref<PointerSystem> PointerSystem::Current() {
    const std::vector<Ref<PointerSystem>>& systems = Shared<Pointers>().systems;
    return systems.empty() ? nullptr : systems.back();
}

bool PointerSystem::IgnoresTap(Vector2 position) {
    const auto& [target, place, secondsLeft] = Shared<Pointers>().lastTap;
    return secondsLeft > 0 && Current() && glm::distance(position, place) < 5 * Current()->DragThreshold() &&
           !(target && TouchPointOf(*target));
}

void PointerSystem::Click(Object& object) {
    Send(object, PointerEvents::Click, &PointerHandler::OnPointerClick, {.hit = object, .pressTarget = object});
}

Ref<Object> PointerSystem::Selected() { return Shared<Pointers>().selected; }

void PointerSystem::Select(Ref<Object> object) {
    Pointers& pointers = Shared<Pointers>();
    if (object == pointers.selected || pointers.changingSelection) return;
    pointers.changingSelection = true;
    Send(pointers.selected, PointerEvents::Selection, &PointerHandler::OnDeselect, {});
    pointers.selected = object;
    Send(object, PointerEvents::Selection, &PointerHandler::OnSelect, {});
    pointers.changingSelection = false;
}

void PointerSystem::OnEnable() { Shared<Pointers>().systems.push_back(this); }

void PointerSystem::OnDisable() { std::erase(Shared<Pointers>().systems, Ref(this)); }

}
