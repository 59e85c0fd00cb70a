#pragma once

#include "common/messages/TrackZone.h"
#include "shell/stacks/MenuRoot.h"

namespace engine {
class ParticleEffect;
class SoundClip;
}
class QVPop;

// Reveals a newly unlocked zone: when the player presses the button, the transition curtain opens. The event
// "OnSetRevealZone" sets the zone.
class MenuRevealScreen : public MenuRoot {
public:
    std::string ZoneName() const;
    void Close() override;
    bool OnBackButton() override;
    void Action_StartReveal();

protected:
    void OnCreate() override;
    void AfterShow(const std::any& parameters) override;
    void AfterHide() override;

private:
    Routine SetUp();
    Routine Reveal();
    void Event_OnSetRevealZone(TrackZone zone) { m_revealZoneIndex = zone; }

    float m_revealDelay = 2; // the builder page appears this many seconds after the transition curtain has opened
    Ref<QVPop> m_revealButton;
    Ref<ParticleEffect> m_revealParticlesPrefab;
    Ref<SoundClip> m_revealAudio;

    TrackZone m_revealZoneIndex{};
    Ref<Running> m_revealing;
    Ref<ParticleEffect> m_revealParticlesInstance;

    DESCRIBE(MenuRevealScreen, MenuRoot, m_revealDelay, m_revealButton, m_revealParticlesPrefab, m_revealAudio,
             ZoneName, Action_StartReveal)
};
