#pragma once
#include "engine/animation/ClipTrack.h"
#include "engine/base/Asset.h"
#include <memory>

namespace engine {

class Object;

// What happens at a clip's end: it is disabled, starts again, or holds its last pose and stays enabled.
ENUMERATION(Wrap, Once, Loop, Hold)

// A call that a clip makes as it passes a time.
struct ClipEvent {
    void SendTo(Object& object) const; // to all its components that have the operation

    float time = 0;
    std::string operation;
    Value argument;
};

// Motion over time for the objects below a clip player or animator, with the events that go with it.
class Clip : public Asset, public KeyReader {
public:
    float Length() const { return Whole().length; }
    Wrap GetWrap() const { return m_wrap.value_or(Whole().wrap); }
    void SetWrap(Wrap wrap) { m_wrap = wrap; }
    std::span<const ClipTrack> Tracks() const { return Whole().tracks; }
    std::span<const ClipEvent> Events() const { return Whole().events; } // in the order of their times

    bool LoadKey(const Authored& item, Loader& loader) override;

private:
    struct Content {
        float length = 0;
        Wrap wrap = Wrap::Once;
        std::vector<ClipTrack> tracks;
        std::vector<ClipEvent> events;
    };

    // Put together at its first use, for the base may be loaded later than this clip.
    const Content& Whole() const { return m_whole ? *m_whole : Assemble(); }
    const Content& Assemble() const;
    Content Unfinished(int depth) const;
    Content Inherited(int depth) const;
    void AddOtherSide(Content& content) const;

    float m_length = 0; // 0: that of the base, else up to the last key or event
    std::optional<Wrap> m_wrap;
    Ref<Clip> m_base;
    bool m_mirror = false;            // the base
    std::optional<float> m_otherSide; // tracks of one side move the other too, this share of the length later
    Content m_own;

    TrackDefaults m_defaults; // while it is loaded
    mutable std::optional<Content> m_whole;

    DESCRIBE(Clip, Asset, m_length, m_wrap, m_base, m_mirror, m_otherSide, m_own)
};

// A clip in a component's data: the name of an asset, or the clip itself, which then lasts as long as its users.
struct ClipSource {
    Ref<Clip> clip;
    std::shared_ptr<void> ownership;

    DESCRIBE(ClipSource, void, clip)
};
void LoadAuthored(ClipSource& source, const Authored& data, Loader& loader);

}
