#pragma once

#include "common/messages/TrackZone.h"
#include "progress/store/pictures/VisualContentLoader.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class Image;
class Text;
}
class ConvertDigitsToImages;
class QVPop;

// Describes a zone that the player has not unlocked yet, with the level that unlocks it. The event "UpdateLockedZone"
// sets the zone.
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

    Ref<Object> m_animationRoot; // plays its intro animation when it is activated
    Ref<QVPop> m_animationPopRoot;
    float m_animationDelay = 0;
    Ref<Object> m_characterIconRoot;
    Ref<Image> m_animalIcon, m_zoneIcon;
    Ref<Text> m_zoneNameText, m_narrativetext;
    // Shows the level that unlocks the zone. Called "multiplier" because the player's level is also the score
    // multiplier.
    Ref<ConvertDigitsToImages> m_multiplier;

    VisualContentLoader m_visualContentLoader;

    DESCRIBE(MenuLockedZone, MenuRoot, m_animationRoot, m_animationPopRoot, m_animationDelay, m_characterIconRoot,
             m_animalIcon, m_zoneIcon, m_zoneNameText, m_narrativetext, m_multiplier)
};
