#include "engine/assets/SceneLoading.h"
#include "engine/assets/BundleLibrary.h"
#include "engine/assets/Package.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/scene/World.h"
#include <deque>
#include <functional>

namespace engine {

// Runs scene operations in order, one per frame, so that each scene has started before the next one is created.
class SceneQueue : public Tracked {
public:
    // A function that loads, reloads or closes the given scene. Returns the loaded scene, or null.
    using Work = std::function<Ref<Scene>(Ref<Scene>)>;

    SceneQueue() { World::During(Stage::Loading, Bind<&SceneQueue::WorkOne>(this)); }

    SceneOperation Add(Ref<Scene> scene, Work work) {
        m_waiting.push_back({std::make_shared<SceneOperation::State>(scene), std::move(work)});
        return SceneOperation(m_waiting.back().state);
    }

private:
    struct Waiting {
        std::shared_ptr<SceneOperation::State> state;
        Work work;
    };

    void WorkOne() {
        if (m_waiting.empty()) return;
        const Waiting next = std::move(m_waiting.front());
        m_waiting.pop_front();
        // Set this before `work` runs, so that the operation counts as finished even if `work` throws.
        next.state->worked = true;
        next.state->scene = next.work(std::exchange(next.state->scene, nullptr));
    }

    std::deque<Waiting> m_waiting;
};

namespace {

std::optional<BundledEntry> FindScene(std::string_view name) {
    (void)Package::Open(); // ignore a failure: another loaded bundle may have the scene
    return Shared<BundleLibrary>().FindScene(name);
}

void LogMissing(std::string_view name) { LogError("The scene \"{}\" is in no loaded bundle", name); }

Ref<Scene> Populate(Ref<Scene> scene) {
    if (!scene) return nullptr;
    if (const std::optional<BundledEntry> source = FindScene(scene->Name()))
        source->bundle->Fill(*scene, *source->entry);
    else LogMissing(scene->Name());
    scene->Wake();
    return scene;
}

Ref<Scene> Close(Ref<Scene> scene) {
    if (scene) scene->Close();
    return nullptr;
}

Ref<Scene> Replace(Ref<Scene> scene) {
    if (!scene) return nullptr;
    const std::string name = scene->Name();
    for (const Ref<Scene>& loaded : Scene::All())
        if (loaded && loaded->Loaded()) loaded->Close();
    Scene& fresh = Scene::Open(name);
    fresh.MakeActive();
    return Populate(fresh);
}

Ref<Scene> DoNothing(Ref<Scene>) { return nullptr; }

// Closes a loaded scene that has no objects left, unless it is the active scene.
void DropIfEmptied(Ref<Scene> scene) {
    if (scene && scene->Loaded() && scene->Roots().empty() && scene.Get() != &Scene::ActiveScene()) scene->Close();
}

}

bool SceneOperation::Done() const {
    return !m_state || (m_state->worked && (!m_state->scene || m_state->scene->Loaded()));
}

bool SceneExists(std::string_view name) { return FindScene(name).has_value(); }

SceneOperation LoadScene(std::string_view name) {
    if (!SceneExists(name)) {
        LogMissing(name);
        return Shared<SceneQueue>().Add(nullptr, &DoNothing);
    }
    std::string ownName(name); // a copy, because `name` may point into the scene that is closed next
    DropIfEmptied(Scene::Find(ownName));
    return Shared<SceneQueue>().Add(Scene::Open(std::move(ownName)), &Populate);
}

SceneOperation ReloadScene(int number) {
    for (const Ref<Scene>& scene : Scene::All())
        if (scene->Number() == number) return Shared<SceneQueue>().Add(scene, &Replace);
    LogError("There is no scene of the number {}", number);
    return {};
}

std::optional<SceneOperation> UnloadScene(Ref<Scene> scene) {
    if (!scene) return {};
    return Shared<SceneQueue>().Add(scene, &Close);
}

SceneOperation ReleaseUnusedAssets() { return Shared<SceneQueue>().Add(nullptr, &DoNothing); }

}
