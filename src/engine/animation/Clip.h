#pragma once
#include "engine/animation/ClipTrack.h"
#include "engine/base/Asset.h"
#include <memory>

namespace engine {

class Object;

// What happens at a clip's end: it is disabled, starts again, or holds its last pose and stays enabled.
ENUMERATION(Wrap, Once, Loop, Hold)

// A member function that a clip calls when it reaches `time`.
struct ClipEvent {
    // Calls the function that is named in `operation`, on all components of the object that have this function.
    void SendTo(Object& object) const;

    float time = 0;
    std::string operation;
    Value argument;
};

// An animation clip: tracks that change properties of objects over time, and events that call member functions.
class Clip : public Asset, public KeyReader {
public:
    float Length() const { return Whole().length; }
    Wrap GetWrap() const { return m_wrap.value_or(Whole().wrap); }
    void SetWrap(Wrap wrap) { m_wrap = wrap; }
    std::span<const ClipTrack> Tracks() const { return Whole().tracks; }
    std::span<const ClipEvent> Events() const { return Whole().events; } // sorted by time

    bool LoadKey(const Authored& item, Loader& loader) override;

private:
    struct Content {
        float length = 0;
        Wrap wrap = Wrap::Once;
        std::vector<ClipTrack> tracks;
        std::vector<ClipEvent> events;
    };

    // The content of this clip merged with that of its base. Built at the first use, because the base may be loaded
    // after this clip.
    const Content& Whole() const { return m_whole ? *m_whole : Assemble(); }
    const Content& Assemble() const;
    Content Unfinished(int depth) const;
    Content Inherited(int depth) const;
    void AddOtherSide(Content& content) const;

    // In seconds. 0 means the length of the base clip or, without a base, the time of the last key or event.
    float m_length = 0;
    std::optional<Wrap> m_wrap;
    Ref<Clip> m_base;
    bool m_mirror = false; // plays m_base mirrored: the right leg moves as the left leg does in m_base
    // If set, the animation of one arm or leg is copied to the other side, delayed by this fraction of the clip's
    // length.
    std::optional<float> m_otherSide;
    Content m_own;

    TrackDefaults m_defaults; // only needed while the clip's content is being read
    mutable std::optional<Content> m_whole;

    DESCRIBE(Clip, Asset, m_length, m_wrap, m_base, m_mirror, m_otherSide, m_own)
};

// A component's clip. The content files either name a Clip asset or define the clip inline, in the component's field.
struct ClipSource {
    Ref<Clip> clip;
    // Owns a clip that is defined inline in the content files: destroys the clip together with its last ClipSource.
    // Empty for a Clip asset.
    std::shared_ptr<void> ownership;

    DESCRIBE(ClipSource, void, clip)
};
void LoadAuthored(ClipSource& source, const Authored& data, Loader& loader);

}
