#include "run/collectables/EventCollectable.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "run/content/AudioContentManager.h"
#include "run/player/Zolt.h"
#include "run/player/looks/ZoltRenderManager.h"

REGISTER_TYPE(EventCollectable);
DOWNLOADABLE(EventCollectable);

void EventCollectable::OnCreate() {
    SpawnedCollectibleObject::OnCreate();
    SetMagnetismEnabled(true);
}

void EventCollectable::NotifyCollection() {
    SpawnedCollectibleObject::NotifyCollection();
    EventDispatch::GenerateEvent("EventCollectibleCollected", *this);
    Celebrate();
}

void EventCollectable::Celebrate(Ref<SoundClip> sound) {
    if (const Ref<ZoltRenderManager> looks = Zolt::RenderManager()) looks->PlayGCCCollectedParticles();
    if (!sound)
        sound = AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_event_collectable);
    Audio::PlayClip(sound, /*loop=*/false);
}
