#pragma once

#include "menus/characters/ActiveCharacterView.h"
#include "menus/liveevents/effects/EventEffectMainMenuBackground.h"
#include "progress/liveevents/Event.h"
#include "shell/stacks/KanvuRoot.h"
#include "shell/stacks/MenuEnums.h"
#include <vector>

// Shows the background behind the menus: the default one, or one from a live event. The canvas must be enabled in the
// content files, because nothing calls Show().
class MainMenuBackgroundController : public KanvuRoot {
public:
    const std::vector<CharacterImageOffset>& CharacterOffsets() const { return m_characterOffsets; }

protected:
    void OnCreate() override;
    void AddBackButtonListener() override {}
    void RemoveBackButtonListener() override {}

private:
    using Effect = EventEffectMainMenuBackground;

    void ShowBackground();
    void HideBackground() { SetVisible(false); }
    void SetVisible(bool visible);
    void Refresh(bool force);
    Routine Swap();
    void Rebuild();

    void Event_OnLoadingScreenTransitionedOut();
    void Event_OnTransitionFinished();
    void Event_MainMenuActive();
    void Event_MenuLeavingPage(MenuEnums page);
    void Event_EventAction(const Event&, Event::EventActions) { Refresh(false); }
    void Event_EventEffectAction(Ref<EventEffect> effect, EventEffect::EffectActions action);

    Ref<Object> m_outOfBoundsBackground, m_defaultBackground, m_prefabParentTransform;
    std::vector<CharacterImageOffset> m_characterOffsets;

    Ref<Object> m_instantiatedPrefab;
    Ref<ActiveCharacterView> m_activeCharacterView;
    EventBundleHold m_eventBundle; // keeps the visible background loaded, even after its live event has ended
    Ref<Effect> m_mainMenuBackgroundEffect;
    bool m_showsEffect = false; // true if the visible background comes from a live event, even if that event has ended
    bool m_currentVisibleState = true;
    bool m_swapPostponed = false; // true while a new background waits for the player's return from a run

    DESCRIBE(MainMenuBackgroundController, KanvuRoot, m_outOfBoundsBackground, m_defaultBackground,
             m_prefabParentTransform, m_characterOffsets)
};
