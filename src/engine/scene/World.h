#pragma once
#include "engine/base/Listeners.h"
#include "engine/scene/Scene.h"

namespace engine {

// The stages of a frame, in order. In each stage, engine modules do the work that they have registered with
// World::During.
enum class Stage {
    Input,
    Loading,   // creates the objects of loaded scenes, then calls OnStart on new components
    Answers,   // the part of a frame in which web requests and other services report their results
    Pointers,  // sends clicks, drags and other pointer events to the user interface
    Physics,   // simulates physics; runs in each fixed step, after OnFixedUpdate
    Animation, // plays animation clips; runs after OnUpdate and the routines
    Effects,   // updates particles and sound; runs after OnLateUpdate and the removal of destroyed objects
    Layout,
    Drawing, // draws the frame and waits for the display; routines that wait for EndOfFrame continue after this stage
    Count
};

// Owns all scenes and runs the frames of the game. Only one World exists at a time; each test makes its own. Its
// destructor destroys all objects, assets and Shared state, so the next World starts afresh.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    static bool Exists() { return s_present; }

    void Frame(float realSeconds);

    // Calls `work` in this stage of every frame. If `work` is a member function of an object, the calls end when the
    // object is destroyed.
    static void During(Stage stage, Callback<void()> work);

    // Notifies listeners and components that the application has gained or lost focus. Ignored if nothing changes.
    static void SetFocus(bool focused);
    static bool IsFocused() { return Present().m_focused; }
    // Notifies listeners and components that the application was paused or resumed. Ignored if nothing changes.
    static void SetPaused(bool paused);
    static bool IsPaused() { return Present().m_paused; }
    static Listeners<bool>& OnFocus();
    static Listeners<bool>& OnPause();

    // Quits at the end of the frame. Calls first the OnQuitting listeners, then Component::OnQuit, then the OnQuit
    // listeners. Only after this are all objects destroyed.
    static void RequestQuit();
    static bool IsQuitting() { return s_present && s_present->m_isQuitting; }
    static Listeners<>& OnQuitting();
    static Listeners<>& OnQuit();
    bool HasQuit() const { return m_hasQuit; }

private:
    friend class Component;
    friend class Object;
    friend class Scene;

    // The components that override one update hook, such as OnUpdate, in the order of the calls.
    struct StepList {
        struct Entry {
            Component* component;
            int order;
        };
        std::vector<Entry> entries;
        std::size_t sorted = 0; // the number of sorted entries; new entries follow them
    };

    static World& Present();
    void Enlist(Component& component);
    void Join(); // calls OnStart on newly active components, and includes them in the updates
    void Step(StepList& list, void (Component::*hook)());
    void Run(Stage stage);
    void Bury(); // removes destroyed objects and components
    void FreeMemory();
    void Quit();
    void DestroyScenes();
    void DestroyEverything();
    template <class... Arguments> void Tell(void (Component::*notice)(Arguments...), Arguments... arguments);

    static inline World* s_present = nullptr;

    std::vector<Scene*> m_scenes; // in load order; deleted by the World
    Scene* m_lasting = nullptr;   // the scene that is never closed; deleted by ~World
    Ref<Scene> m_activeScene;
    Object* m_templates = nullptr; // hidden parent of all templates; deleted by ~World

    std::array<StepList, 3> m_steps;
    std::array<std::vector<Callback<void()>>, std::size_t(Stage::Count)> m_stages;
    std::vector<Ref<Component>> m_activated;
    std::vector<Ref<Object>> m_doomedObjects;
    std::vector<Ref<Component>> m_doomedComponents;
    // Destroyed objects, components and scenes; FreeMemory deletes them once no routine needs their memory.
    std::vector<Tracked*> m_gone;
    bool m_stepsHaveGone = false;

    Listeners<bool> m_onFocus, m_onPause;
    Listeners<> m_onQuitting, m_onQuit;
    bool m_focused = true, m_paused = false, m_quitRequested = false, m_isQuitting = false, m_hasQuit = false;
};

}
