#pragma once
#include "core/Engine.h"

namespace engine {
class Sprite;
}
class ActiveProperties;
class HintList;
class LocalisedUIString;
class QVPop;

// Shows the next hint of a list on each loading screen, and keeps its place in the save. It sits on the screen's card;
// its view binds to m_showHint and m_hintSprite.
class LoadingScreenHints : public Component {
protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void ShowHint();
    void HideHint() { m_showHint = false; }

    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();
    void Event_OnAllAssetsLoaded();

    // Authored
    Ref<HintList> m_hintList;
    Ref<LocalisedUIString> m_hintLabel;
    Ref<QVPop> m_popper; // may be left out

    bool m_showHint = false;
    Ref<Sprite> m_hintSprite;
    int m_index = 0; // of the next hint
    bool m_gameDataLoaded = false;

    DESCRIBE(LoadingScreenHints, Component, m_hintList, m_hintLabel, m_popper, m_showHint, m_hintSprite)
};
