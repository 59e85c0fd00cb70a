#include "run/collectables/cards/TrackCardCollectable.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "progress/characters/cards/CharacterCardImageLoader.h"
#include "progress/characters/cards/CharacterCardSystem.h"
#include "run/content/AudioContentManager.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltRenderManager.h"

REGISTER_TYPE(TrackCardCollectable);

CharacterCardImageLoader& TrackCardCollectable::GetCardImageLoader() const { return *m_cardImage; }

void TrackCardCollectable::OnCreate() {
    SpawnableObject::OnCreate();
    SetMagnetismEnabled(true);
}

void TrackCardCollectable::Place(OnEvent onDestroy, Ref<Track> track, Ref<Spline> spline) {
    if (!m_initialised) Initialise();
    SpawnableObject::Place(onDestroy, track, spline);
    GetObject().SetPosition(GetObject().Position() + GetObject().Up() * m_distanceAboveTrack);
}

void TrackCardCollectable::NotifyCollection() {
    SpawnableObject::NotifyCollection();
    CharacterCardSystem::Instance().TrackCardCollected(GetCardImageLoader().CharacterID());
    EventDispatch::GenerateEvent("CardCollectibleCollected", *this);
    if (const Ref<ZoltRenderManager> effects = Zolt::RenderManager()) effects->PlayGCCCollectedParticles();
    Audio::PlayClip(AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_event_collectable),
                    /*loop=*/false);
}
