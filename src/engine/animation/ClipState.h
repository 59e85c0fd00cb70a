#pragma once
#include "engine/animation/Clip.h"

namespace engine {

class ClipMixer;

// Playback of one clip: its time, speed, weight and fades. Owned by a ClipMixer.
class ClipState : public Tracked {
public:
    ClipState(ClipMixer& mixer, std::string name, Ref<Clip> clip);

    const std::string& Name() const { return m_name; }
    Ref<Clip> GetClip() const { return m_clip; }
    void SetClip(Ref<Clip> clip); // stops the old clip
    float Length() const { return m_length; }

    // The playback time in seconds. It keeps growing while the clip loops.
    float Time() const { return float(m_time); }
    // If the clip is disabled, the next Start() begins at this time.
    void SetTime(float seconds);
    float NormalisedTime() const;
    void SetNormalisedTime(float share) { SetTime(share * m_length); }

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; } // 0 pauses the clip, a negative speed plays it backwards
    float Weight() const { return m_weight; }
    void SetWeight(float weight) { FadeTo(weight, 0); }
    int Layer() const { return m_layer; }
    void SetLayer(int layer) { m_layer = layer; } // higher layers override lower layers
    Wrap GetWrap() const;                         // the clip's own wrap, unless SetWrap was called
    void SetWrap(Wrap wrap) { m_wrap = wrap; }

    bool Enabled() const { return m_enabled; }
    void SetEnabled(bool enabled); // when enabled, the clip continues from Time(), and not from 0

    // Starts the clip at 0, or at the time that SetTime has set before. Does nothing if the clip is enabled already.
    void Start();
    void Stop(); // also rewinds the clip
    void FadeTo(float weight, float seconds);
    void FadeOut(float seconds); // stops the clip once its weight is 0

private:
    friend class ClipMixer;

    // The part of the clip that was played in the latest frame.
    struct Stretch {
        bool Covers(double time) const;

        double from = 0, to = 0;
        bool withStart = false, backwards = false, reachesEnd = false;
    };

    void Advance(float seconds);
    void AdvanceFade(float seconds);
    void FinishFrame();
    bool FireEvents(Stretch stretch);
    float PoseTime() const;
    bool Loops() const { return m_length > 0 && GetWrap() == Wrap::Loop; }

    ClipMixer& m_mixer;
    std::string m_name;
    Ref<Clip> m_clip;
    float m_length = 0;
    std::optional<Wrap> m_wrap;
    int m_layer = 0;
    PooledList<int> m_targets; // for each track, the index of its property in the mixer's Pose

    double m_time = 0;
    float m_speed = 1;
    bool m_enabled = false;
    bool m_timeWritten = false; // SetTime was called while the clip was disabled, so Start() must not begin at 0
    // True if the clip has not advanced since m_time was set. If so, events at exactly m_time must still be called.
    bool m_justPlaced = true;
    // The part of the clip that was played in this frame and whose events must still be called.
    std::optional<Stretch> m_covered;

    float m_weight = 0, m_goalWeight = 0, m_fadeLeft = 0;
    bool m_stopsAfterFade = false;
};

}
