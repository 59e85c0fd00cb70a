#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

// Plays clips of a list by chance at a steady rate, such as footsteps. Its owner updates it in every frame.
class RandomAudioClipPlayer {
public:
    RandomAudioClipPlayer() = default;
    explicit RandomAudioClipPlayer(std::vector<Ref<SoundClip>> clipList) : m_clipList(std::move(clipList)) {}

    void BeginPlaying();
    void EndPlaying() { m_active = false; }
    void Update();

    Ref<SoundClip> GetRandomClip() const; // none from an empty list
    void SetFrequencyMultiplier(float multiplier) { m_frequencyMultiplier = multiplier; }
    void SetVolume(float volume) { m_volume = volume; }

private:
    int RandomIndex() const;

    std::vector<Ref<SoundClip>> m_clipList;
    float m_frequency = 1; // clips a second
    float m_volume = 1;

    bool m_active = false;
    float m_frequencyMultiplier = 1, m_timer = 0;
    PooledList<int> m_random; // indices of clips, played in turn
    std::size_t m_tableIndex = 0;

    DESCRIBE(RandomAudioClipPlayer, void, m_clipList, m_frequency, m_volume)
};
