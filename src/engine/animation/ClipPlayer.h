#pragma once
#include "engine/animation/ClipMixer.h"

namespace engine {

// Plays clips by name. A clip can move the ClipPlayer's object and all objects below it in the hierarchy. Unknown clip
// names are ignored. Deactivating the object stops all clips.
class ClipPlayer : public ClipMixer, public KeyReader {
public:
    // Plays the clip and ends the other clips of its layer. Returns false if there is no clip with that name.
    bool Play(std::string_view name) { return CrossFade(name, 0); }
    bool CrossFade(std::string_view name, float seconds = 0.3f);
    bool PlayDefault() { return Play(DefaultName()); }
    void Blend(std::string_view name, float weight, float seconds = 0.3f);
    void PlayQueued(std::string_view name); // starts the clip as soon as no clip of its layer is playing

    // Also rewinds the clip. The objects keep their present pose.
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
    // Adds the clip under this name or, if `name` is empty, under the clip's own name. Replaces an older clip of the
    // same name.
    void AddClip(Clip& clip, std::string name = {});

    std::string_view DefaultName() const; // the first clip's name, unless another default was set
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
    bool m_automatic = false; // if true, the default clip starts whenever the object is activated

    PooledList<Ref<ClipState>> m_queue;

    DESCRIBE(ClipPlayer, ClipMixer, m_clips, m_default, m_automatic, Play, PlayDefault, Stop, StopAll)
};

}
