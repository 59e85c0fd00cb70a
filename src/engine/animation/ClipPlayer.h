#pragma once
#include "engine/animation/ClipMixer.h"

namespace engine {

// Plays named clips on the objects below it. A name without a clip plays nothing and has no state. Deactivating the
// object stops all clips.
class ClipPlayer : public ClipMixer, public KeyReader {
public:
    // Both end the other clips of the layer, and answer whether there is such a clip.
    bool Play(std::string_view name) { return CrossFade(name, 0); }
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    bool PlayDefault() { return Play(DefaultName()); }
    void Blend(std::string_view name, float weight, float seconds = 0.3f);
    void PlayQueued(std::string_view name); // when no clip of its layer runs any more

    // Stopping rewinds, and leaves the pose as it is.
    void Stop(std::string_view name);
    void StopAll();
    void Rewind(std::string_view name);
    void RewindAll();

    bool IsPlaying(std::string_view name);
    bool IsPlayingAny();

    Ref<ClipState> State(std::string_view name);
    PooledList<Ref<ClipState>> AllStates();
    Ref<Clip> FindClip(std::string_view name);
    bool HasClip(std::string_view name) const;
    // Under its own name, if none is given. It takes the place of a clip of that name.
    void AddClip(Clip& clip, std::string name = {});

    std::string_view DefaultName() const; // the first clip's, unless another is named
    Ref<Clip> DefaultClip() { return FindClip(DefaultName()); }
    void SetDefaultName(std::string name) { m_default = std::move(name); }
    bool PlaysAutomatically() const { return m_automatic; }
    void SetPlaysAutomatically(bool automatic) { m_automatic = automatic; }

    bool LoadKey(const Authored& item, Loader& loader) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    PooledList<NamedClip> AuthoredClips() const override;
    bool Work() override;

private:
    struct Slot {
        std::string name;
        ClipSource source;
        DESCRIBE(Slot, void, name, source)
    };

    void StartQueued();

    std::vector<Slot> m_clips;
    std::string m_default;
    bool m_automatic = false; // the default clip starts whenever the object is activated

    PooledList<Ref<ClipState>> m_queue;

    DESCRIBE(ClipPlayer, ClipMixer, m_clips, m_default, m_automatic, Play, PlayDefault, Stop, StopAll)
};

}
