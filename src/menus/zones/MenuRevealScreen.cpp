#include "menus/zones/MenuRevealScreen.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "common/ui/motion/QVPop.h"
#include "engine/particles/ParticleEffect.h"
#include "menus/builder/BuilderSceneSpawner.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"
#include "shell/loading/ZoneTransitionOverlay.h"
#include "shell/stacks/DialogStack.h"
#include "shell/stacks/MenuStack.h"

REGISTER_TYPE(MenuRevealScreen);

void MenuRevealScreen::OnCreate() {
    MenuRoot::OnCreate();
    EventDispatch::RegisterInterest("OnSetRevealZone", this, &MenuRevealScreen::Event_OnSetRevealZone);
}

std::string MenuRevealScreen::ZoneName() const { return TrackDatabaseAccessor::GetZoneName(m_revealZoneIndex); }

void MenuRevealScreen::AfterShow(const std::any&) { StartWhileShown(SetUp()); }

void MenuRevealScreen::AfterHide() {
    if (m_revealParticlesInstance) m_revealParticlesInstance->GetObject().Destroy();
    if (const Ref<TrackGenerator> track = TrackGenerator::Instance()) track->SetCanGenerateTrackPieces(true);
}

// Returns to the main menu without revealing the zone. The player can open this page again with the zone carousel.
void MenuRevealScreen::Close() {
    if (!m_revealing) ZoneCarouselOverlay::Instance()->GoHome();
}

bool MenuRevealScreen::OnBackButton() {
    Close();
    return BackButtonHandler::BackButtonProcessed;
}

Routine MenuRevealScreen::SetUp() {
    m_revealButton->GetObject().SetActive(false);
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    EventDispatch::GenerateEvent("RevealMenuIntroEnd");
    co_await NextFrame();
    co_await Until([] { return !DialogStack::IsDialogShown(); });

    TrackGenerator::Instance()->SetCanGenerateTrackPieces(false);
    // Raise this event here too, because after a level-up the player comes here without pressing the builder button.
    EventDispatch::GenerateEvent("BuilderMenuOpened");
    ZoneCarouselOverlay::SetSelectedZone(m_revealZoneIndex);
    m_revealButton->Pop();
}

void MenuRevealScreen::Action_StartReveal() {
    if (!m_revealing) m_revealing = StartWhileShown(Reveal());
}

Routine MenuRevealScreen::Reveal() {
    m_revealButton->UnPop();
    co_await Until([this] { return !m_revealButton->IsAnimating() && BuilderSceneSpawner::IsReady(); });

    m_revealParticlesInstance = CopyOf(*m_revealParticlesPrefab);
    Object& effect = m_revealParticlesInstance->GetObject();
    effect.SetPosition(effect.Position() + Direction::up * TrackGenerator::Instance()->CurrentTrackHeight());
    ZoneTransitionOverlay::TransitionOut();
    m_revealParticlesInstance->Play();
    Audio::PlayClip(m_revealAudio, /*loop=*/false);
    co_await ZoneTransitionOverlay::WaitForTransitionEnd();
    co_await Seconds(m_revealDelay);

    MenuStack::MoveToPage(MenuEnums::menu_builder, /*replaceCurrent=*/true);
    EventDispatch::GenerateEvent("OnZoneRevealed", TrackZone(m_revealZoneIndex));
}
