#pragma once

#include "common/messages/Enumerations.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Image;
class Text;
}
class ConvertDigitsToImages;
class QVPop;

// Tells of a zone that the player has not reached: its level, its animal friend and the character that building it
// gives. It stands on the closed curtain; the zone carousel says which zone with "UpdateLockedZone".
class MenuLockedZone : public MenuRoot {
public:
    void Close() override;
    bool OnBackButton() override;

protected:
    void OnCreate() override;
    void AfterHide() override;

private:
    void Event_UpdateLockedZone(TrackZone zone);
    Routine Refill(TrackZone zone);
    void Fill(TrackZone zone);

    // Authored
    Ref<Object> m_animationRoot; // plays its intro when it is switched on
    Ref<QVPop> m_animationPopRoot;
    float m_animationDelay = 0;
    Ref<Object> m_characterIconRoot;
    Ref<Image> m_animalIcon, m_zoneIcon;
    Ref<Text> m_zoneNameText, m_narrativetext;
    Ref<ConvertDigitsToImages> m_multiplier; // the level that unlocks the zone

    VisualContentLoader m_visualContentLoader;

    DESCRIBE(MenuLockedZone, MenuRoot, m_animationRoot, m_animationPopRoot, m_animationDelay, m_characterIconRoot,
             m_animalIcon, m_zoneIcon, m_zoneNameText, m_narrativetext, m_multiplier)
};
