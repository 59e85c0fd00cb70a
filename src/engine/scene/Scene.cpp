/*
 * Manages scenes, each of which is a hidden top object with the scene's roots as its children. A
 * new scene is listed in the World and stays inactive until Wake switches its top object on.
 * Searches go through WalkAll, which visits the listed scenes and then the lasting one. Close
 * destroys the objects at once but leaves the scene itself to the World, which deletes it later.
 */
#include "engine/scene/Scene.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <ranges>

namespace engine {

Scene::Scene(std::string name) : m_top(new Object(std::move(name))) {
    m_top->m_scene = this;
    m_top->m_switchedOn = false;
}

Scene& Scene::Open(std::string name) {
    World& world = World::Present();
    Scene& scene = *world.m_scenes.emplace_back(new Scene(std::move(name)));
    if (!world.m_activeScene) scene.MakeActive();
    return scene;
}

Object& Scene::MakeRoot(std::string name) { return Object::Make(std::move(name), m_top); }

void Scene::Wake() { m_top->SetActive(true); }

void Scene::Close() {
    World& world = World::Present();
    // Destroying the objects can run callbacks that call Close again, and m_closing makes such a
    // call return at once.
    if (this == world.m_lasting || std::exchange(m_closing, true)) return;
    m_top->DestroyNow();
    std::erase(world.m_scenes, this);
    EndLife();
    // World::FreeMemory deletes the scene from this list, so code that is still running in it can
    // finish.
    world.m_gone.push_back(this);
}

void Scene::MakeActive() {
    World::Present().m_activeScene = this;
    Clock::s_now.sceneLoadTime = Clock::Time();
}

Ref<Scene> Scene::Find(std::string_view name) {
    for (Scene* scene : std::views::reverse(World::Present().m_scenes))
        if (scene->Name() == name) return scene;
    return {};
}

std::vector<Ref<Scene>> Scene::All() { return {World::Present().m_scenes.begin(), World::Present().m_scenes.end()}; }

Scene& Scene::ActiveScene() {
    Scene* active = World::Present().m_activeScene.Get();
    // Don't return a scene that has not started yet or is closing: new objects in that scene would stay inactive.
    return active && active->m_top->Active() ? *active : Lasting();
}

Scene& Scene::Lasting() { return *World::Present().m_lasting; }

int Scene::Number() const {
    const std::vector<Scene*>& scenes = World::Present().m_scenes;
    const auto found = std::ranges::find(scenes, this);
    // The lasting scene is not in the list and gives -1, as does a closed scene.
    return found == scenes.end() ? -1 : int(found - scenes.begin());
}

void Scene::WalkAll(Include include, const std::function<bool(Object&)>& visit) {
    const auto walk = [&](const Scene* scene) {
        const Object* top = scene->m_top;
        if (include == Include::Active && !top->Active()) return true;
        // The hidden top object is passed over without a call of `visit`.
        return top->Walk(include, [&](Object& object) { return &object == top || visit(object); });
    };
    // A walk that was stopped returns false, which ends all_of and also leaves out the lasting
    // scene.
    if (std::ranges::all_of(World::Present().m_scenes, walk)) walk(&Lasting());
}

Ref<Object> Scene::FindByName(std::string_view name) {
    Ref<Object> found;
    // The assignment runs only if the name matches. It then yields a non-null reference, so the
    // visitor returns false and the walk ends.
    WalkAll(Include::Active, [&](Object& object) { return object.Name() != name || !(found = object); });
    return found;
}

Ref<Object> Scene::FindByTag(std::string_view tag) {
    Ref<Object> found;
    WalkAll(Include::Active, [&](Object& object) { return object.Tag() != tag || !(found = object); });
    return found;
}

std::vector<Ref<Object>> Scene::FindAllByTag(std::string_view tag) {
    std::vector<Ref<Object>> found;
    WalkAll(Include::Active, [&](Object& object) {
        if (object.Tag() == tag) found.push_back(object);
        return true;
    });
    return found;
}

PooledList<Ref<Object>> Scene::Templates() { return World::Present().m_templates->Children(); }

}
