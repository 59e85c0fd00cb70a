#pragma once
#include "core/Engine.h"

// Shows its children while the runner rushes, and makes them flicker when that is about to end.
class RushFX : public Component {
protected:
    void OnStart() override { Show(false); }
    void Follow(bool rushing, bool nearlyFinished) {
        if (const bool wanted = rushing && !(nearlyFinished && m_activated); wanted != m_activated) Show(wanted);
    }
    void Show(bool shown) {
        m_activated = shown;
        for (const Ref<Object>& child : GetObject().Children()) child->SetActive(shown);
    }

private:
    bool m_activated = false;
};
