#pragma once
#include "core/Engine.h"

namespace engine {
class Sprite;
}
class ActiveProperties;
class HintList;
class LocalisedUIString;
class QVPop;

// Shows one hint on each loading screen. The hints follow the order of a list, and the save contains the position in
// the list.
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

    Ref<HintList> m_hintList;
    Ref<LocalisedUIString> m_hintLabel;
    Ref<QVPop> m_popper; // optional

    // The hint appears when m_showHint becomes true, through a binding in content/boot/loading_card.yaml.
    bool m_showHint = false;
    // The picture next to the hint, displayed through a binding in content/boot/loading_card.yaml.
    Ref<Sprite> m_hintSprite;
    int m_index = 0; // index of the next hint
    bool m_gameDataLoaded = false;

    DESCRIBE(LoadingScreenHints, Component, m_hintList, m_hintLabel, m_popper, m_showHint, m_hintSprite)
};
