#pragma once
#include "engine/scene/Scene.h"
#include <memory>
#include <optional>

// Functions that load and unload scenes. They only queue the work: each of the next frames loads or unloads one scene.
namespace engine {

// The loading or unloading of a scene. Can be awaited with `co_await`. Goes on even if this object is destroyed.
class SceneOperation {
public:
    SceneOperation() = default; // an operation without work: Done() is true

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

// Returns whether the package or a loaded bundle contains the scene.
bool SceneExists(std::string_view name);
// Loads a scene without closing the others. Scene::Find finds the scene at once, but its objects are created in a later
// frame.
SceneOperation LoadScene(std::string_view name);
// Loads the scene with this Number() again and makes it the active scene. Closes all other scenes, except
// Scene::Lasting(), which is never closed.
SceneOperation ReloadScene(int number);
// Returns nothing if `scene` is null.
std::optional<SceneOperation> UnloadScene(Ref<Scene> scene);
inline std::optional<SceneOperation> UnloadScene(std::string_view name) { return UnloadScene(Scene::Find(name)); }

// Requested when memory is low. Releases nothing, because assets are unloaded with their bundles.
SceneOperation ReleaseUnusedAssets();

}
