#pragma once
#include "core/Engine.h"
#include "engine/sound/SoundClip.h"

// Plays random clips from a list at a steady rate, for example footsteps. The owner must call Update in every frame.
class RandomAudioClipPlayer {
public:
    RandomAudioClipPlayer() = default;
    explicit RandomAudioClipPlayer(std::vector<Ref<SoundClip>> clipList) : m_clipList(std::move(clipList)) {}

    void BeginPlaying();
    void EndPlaying() { m_active = false; }
    void Update();

    Ref<SoundClip> GetRandomClip() const; // null if the list is empty
    void SetFrequencyMultiplier(float multiplier) { m_frequencyMultiplier = multiplier; }
    void SetVolume(float volume) { m_volume = volume; }

private:
    int RandomIndex() const;

    std::vector<Ref<SoundClip>> m_clipList;
    float m_frequency = 1; // number of sounds played per second
    float m_volume = 1;

    bool m_active = false;
    float m_frequencyMultiplier = 1, m_timer = 0;
    PooledList<int> m_random; // random indices into m_clipList, played in this order
    std::size_t m_tableIndex = 0;

    DESCRIBE(RandomAudioClipPlayer, void, m_clipList, m_frequency, m_volume)
};
