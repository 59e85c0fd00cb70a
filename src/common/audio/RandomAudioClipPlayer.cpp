#include "common/audio/RandomAudioClipPlayer.h"
#include "common/audio/Audio.h"
#include "engine/maths/CosmeticChance.h"

namespace {

constexpr int drawsPerClip = 5;
constexpr float lowestRate = 0.000001f;

}

void RandomAudioClipPlayer::BeginPlaying() {
    if (m_clipList.empty()) return;
    m_active = true;
    m_timer = 0;
    m_random.resize(drawsPerClip * m_clipList.size());
    for (int& index : m_random) index = RandomIndex();
}

void RandomAudioClipPlayer::Update() {
    if (!m_active) return;
    const float rate = m_frequency * m_frequencyMultiplier;
    if (rate <= lowestRate || m_timer < 1 / rate) {
        m_timer += Clock::FrameTime();
        return;
    }
    m_timer = 0;
    m_tableIndex = (m_tableIndex + 1) % m_random.size();
    Audio::PlayClip(m_clipList[m_random[m_tableIndex]], false, m_volume);
}

int RandomAudioClipPlayer::RandomIndex() const { return CosmeticChance().Next(int(m_clipList.size())); }

Ref<SoundClip> RandomAudioClipPlayer::GetRandomClip() const {
    return m_clipList.empty() ? nullptr : m_clipList[RandomIndex()];
}
