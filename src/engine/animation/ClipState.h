#pragma once
#include "engine/animation/Clip.h"

namespace engine {

class ClipMixer;

// How far one clip has come in one clip player, and how much it counts there. The player owns it.
class ClipState : public Tracked {
public:
    ClipState(ClipMixer& mixer, std::string name, Ref<Clip> clip);

    const std::string& Name() const { return m_name; }
    Ref<Clip> GetClip() const { return m_clip; }
    void SetClip(Ref<Clip> clip); // stops it
    float Length() const { return m_length; }

    // In a loop both count on past the end. Written while the clip is disabled, they hold for its next start.
    float Time() const { return float(m_time); }
    void SetTime(float seconds);
    float NormalisedTime() const;
    void SetNormalisedTime(float share) { SetTime(share * m_length); }

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; } // 0 holds, below 0 it plays backwards
    float Weight() const { return m_weight; }
    void SetWeight(float weight) { FadeTo(weight, 0); }
    int Layer() const { return m_layer; }
    void SetLayer(int layer) { m_layer = layer; } // higher ones override lower ones
    Wrap GetWrap() const;                         // the clip's, unless one was set here
    void SetWrap(Wrap wrap) { m_wrap = wrap; }

    bool Enabled() const { return m_enabled; }
    void SetEnabled(bool enabled); // it goes on from the time that it shows

    // From 0 or from a time that was written for it; one that runs already goes on.
    void Start();
    void Stop(); // and rewind
    void FadeTo(float weight, float seconds);
    void FadeOut(float seconds); // and stop

private:
    friend class ClipMixer;

    // The stretch of the clip that the latest frame has covered.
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
    PooledList<int> m_targets; // in the mixer's pose, one for each track

    double m_time = 0;
    float m_speed = 1;
    bool m_enabled = false;
    bool m_timeWritten = false;       // for the next start
    bool m_justPlaced = true;         // an event at this very time is still to come
    std::optional<Stretch> m_covered; // until its events have fired; stopping or placing the clip drops it

    float m_weight = 0, m_goalWeight = 0, m_fadeLeft = 0;
    bool m_stopsAfterFade = false;
};

}
