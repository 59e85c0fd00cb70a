#pragma once
#include "engine/base/Listeners.h"
#include "engine/scene/Scene.h"

namespace engine {

// The places of a frame in which the engine's modules do their work, in their order.
enum class Stage {
    Input,     // touches and keys
    Loading,   // objects of scenes that have finished loading are created; then new components start
    Answers,   // requests, services, native messages
    Pointers,  // pointer events
    Physics,   // in each fixed step, after OnFixedUpdate
    Animation, // after OnUpdate and the routines
    Effects,   // particles and sound: after OnLateUpdate, when destroyed objects have gone
    Layout,
    Drawing, // and the wait for the display; then routines that wait for the end of the frame
    Count
};

// All scenes, and the frame that moves them. There is one at a time; each test makes its own. It begins without any
// Shared state, and with it go all objects, assets and Shared state.
class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    static bool Exists() { return s_present; }

    void Frame(float realSeconds);

    // The work is done in every frame, as long as its object lives.
    static void During(Stage stage, Callback<void()> work);

    // Notices of the application. Only a change is told, so "resumed" comes only after a pause.
    static void SetFocus(bool focused);
    static void SetPaused(bool paused);
    static Listeners<bool>& OnFocus();
    static Listeners<bool>& OnPause();

    // Quitting acts at the end of the frame: first OnQuitting; then the components' OnQuit and these listeners, while
    // objects, systems and files still work; then everything is destroyed with its hooks.
    static void RequestQuit();
    static bool IsQuitting() { return s_present && s_present->m_isQuitting; }
    static Listeners<>& OnQuitting();
    static Listeners<>& OnQuit();
    bool HasQuit() const { return m_hasQuit; }

private:
    friend class Component;
    friend class Object;
    friend class Scene;

    // The components that have one of the three steps, in the order in which they take it.
    struct StepList {
        struct Entry {
            Component* component;
            int order;
        };
        std::vector<Entry> entries;
        std::size_t sorted = 0; // those behind are new
    };

    static World& Present();
    void Enlist(Component& component);
    void Join(); // what has become active starts, and takes part in the steps from here on
    void Step(StepList& list, void (Component::*hook)());
    void Run(Stage stage);
    void Bury(); // destroyed objects go
    void FreeMemory();
    void Quit();
    void DestroyScenes();
    void DestroyEverything();
    template <class... Arguments> void Tell(void (Component::*notice)(Arguments...), Arguments... arguments);

    static inline World* s_present = nullptr;

    std::vector<Scene*> m_scenes; // owned, in load order
    Scene* m_lasting = nullptr;   // owned
    Ref<Scene> m_activeScene;
    Object* m_templates = nullptr; // owned: the top of all templates

    std::array<StepList, 3> m_steps;
    std::array<std::vector<Callback<void()>>, std::size_t(Stage::Count)> m_stages;
    std::vector<Ref<Component>> m_activated;
    std::vector<Ref<Object>> m_doomedObjects;
    std::vector<Ref<Component>> m_doomedComponents;
    std::vector<Tracked*> m_gone; // owned, until no routine needs their memory
    bool m_stepsHaveGone = false;

    Listeners<bool> m_onFocus, m_onPause;
    Listeners<> m_onQuitting, m_onQuit;
    bool m_focused = true, m_paused = false, m_quitRequested = false, m_isQuitting = false, m_hasQuit = false;
};

}
