#pragma once
#include "engine/scene/Scene.h"
#include <memory>
#include <optional>

// Scenes from content. They are loaded and unloaded at the start of a later frame, one a frame, in the order of the
// calls.
namespace engine {

// Can be awaited, copied and dropped: the work goes on without it.
class SceneOperation {
public:
    SceneOperation() = default; // of nothing: it is done

    bool Done() const;
    float Progress() const { return Done() ? 1 : 0; }
    Ref<Scene> GetScene() const { return m_state ? m_state->scene : nullptr; }

private:
    friend class SceneQueue;
    struct State {
        Ref<Scene> scene;
        bool worked = false;
    };
    explicit SceneOperation(std::shared_ptr<const State> state) : m_state(std::move(state)) {}

    std::shared_ptr<const State> m_state;
};

// Whether the package or a loaded bundle holds it.
bool SceneExists(std::string_view name);
// Beside the loaded ones. Scene::Find knows it at once; it is done when its objects have started. A scene that does not
// exist is logged and becomes done all the same.
SceneOperation LoadScene(std::string_view name);
// Closes all scenes but the lasting one, and loads the one of this number afresh as the active scene.
SceneOperation ReloadScene(int number);
// None when there is no such scene.
std::optional<SceneOperation> UnloadScene(Ref<Scene> scene);
inline std::optional<SceneOperation> UnloadScene(std::string_view name) { return UnloadScene(Scene::Find(name)); }

// Assets go with their bundles, so there is nothing to release: this only takes its turn behind the other operations.
SceneOperation ReleaseUnusedAssets();

}
