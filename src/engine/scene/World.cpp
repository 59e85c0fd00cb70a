/*
 * Runs the frames of the engine and controls when objects start, step and die. Frame calls the
 * registered work of each stage and the update hooks of the components in a fixed order. Activated
 * components wait in m_activated until Join starts them, and only then do they take part in the
 * steps. Destruction has two phases: Bury ends the life of whatever is marked, and FreeMemory
 * deletes it at the end of the frame, once the step lists no longer point to it. Quitting tells
 * listeners and components first, then destroys the scenes.
 */
#include "engine/scene/World.h"
#include "engine/base/Asset.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/profiling/EngineCounters.h"
#include "engine/scene/WorldSettings.h"
#include <algorithm>
#include <ranges>
#include <stdexcept>

namespace engine {
namespace {

// The values are indices into m_steps and also shift counts in Enlist, so their order must match
// that of the flags in Type.
enum StepKind { FixedUpdate, Update, LateUpdate };

// Returns the position of the class in the list `first`, or that of its nearest listed base class. Classes that are not
// listed come last.
int OrderOf(const Type& type, const std::vector<std::string>& first) {
    // Goes from the class up through its bases. If only the direct base is listed, at index 1, the
    // result is 1.
    for (const Type* candidate = &type; candidate; candidate = candidate->base)
        if (const auto found = std::ranges::find(first, candidate->name); found != first.end())
            return int(found - first.begin());
    return INT32_MAX;
}

template <class... Arguments> void TellListeners(Listeners<Arguments...>& listeners, Arguments... arguments) try {
    listeners(arguments...);
} catch (...) {
    LogCaught("a listener of the application");
}

}

World::World() {
    if (s_present) throw std::logic_error("there is one world at a time");
    DestroyShared();
    Logger::Reset();
    Clock::Reset();
    s_present = this;
    m_templates = new Object("Templates");
    m_templates->m_switchedOn = false;
    Tracked::s_firstLife = m_templates->m_life;
    m_lasting = new Scene("Lasting");
    m_lasting->Wake();
    // Set by hand, because Join updates only the scenes in m_scenes and the lasting scene is not
    // among them.
    m_lasting->m_loaded = true;
}

World::~World() {
    m_isQuitting = true;
    DestroyEverything();
    DestroyShared();
    DestroyEverything(); // a second time, because the destructors of Shared objects may have made new objects
    DestroyShared();
    // Close() ignores the lasting scene, so it never gets into m_gone and must be deleted here.
    delete m_lasting->m_top;
    delete m_lasting;
    delete m_templates;
    s_present = nullptr;
}

World& World::Present() {
    if (!s_present) throw std::logic_error("there is no world");
    return *s_present;
}

void World::Frame(float realSeconds) {
    if (m_hasQuit) return;
    using enum EngineCounters::Id;
    const Finally sample(&PerformanceCounter::EndFrame);
    const PerformanceCounter::Timing whole(EngineCounters::IfRecorded(WholeFrame));
    Clock::Advance(realSeconds);
    Run(Stage::Input);
    EngineCounters::Time(Loading, [&] {
        Run(Stage::Loading);
        Join();
    });
    Logger::Flush();
    EngineCounters::Time(Answers, [&] { Run(Stage::Answers); });
    EngineCounters::Time(Pointers, [&] { Run(Stage::Pointers); });
    // Runs as many fixed steps as the clock has due, which may be none or several in one frame.
    while (Clock::TakeFixedStep()) {
        EngineCounters::Time(FixedSteps, [&] { Step(m_steps[FixedUpdate], &Component::OnFixedUpdate); });
        EngineCounters::Time(PhysicsSteps, [&] { Run(Stage::Physics); });
        ReachMoment(Moment::FixedStep);
    }
    EngineCounters::Time(Steps, [&] { Step(m_steps[Update], &Component::OnUpdate); });
    EngineCounters::Time(Routines, [] { ReachMoment(Moment::Frame); });
    EngineCounters::Time(Animation, [&] {
        Run(Stage::Animation);
        // Starts what the updates and routines of this frame have activated, so that it takes part
        // in the late update.
        Join();
    });
    EngineCounters::Time(LateSteps, [&] { Step(m_steps[LateUpdate], &Component::OnLateUpdate); });
    Bury();
    EngineCounters::Time(Effects, [&] { Run(Stage::Effects); });
    EngineCounters::Time(Layout, [&] { Run(Stage::Layout); });
    Run(Stage::Drawing);
    ReachMoment(Moment::EndOfFrame);
    Bury();
    // Quits only after the whole frame has run, which gives the game time to react to the pause.
    if (m_quitRequested) Quit();
    FreeMemory();
}

void World::During(Stage stage, Callback<void()> work) {
    // Without a World there are no frames in which `work` could be called.
    if (!s_present) return;
    std::vector<Callback<void()>>& works = s_present->m_stages[int(stage)];
    // Takes the place of a callback that has become empty, so the list doesn't keep growing. The
    // order of calls is therefore not always the order of registration.
    const auto unused = std::ranges::find_if(works, [](const Callback<void()>& old) { return !old; });
    if (unused != works.end()) *unused = work;
    else works.push_back(work);
}

void World::Run(Stage stage) {
    const std::vector<Callback<void()>>& works = m_stages[int(stage)];
    // The size is read again each time, so work that is added to this stage during the loop still
    // runs in the same pass.
    for (std::size_t i = 0; i < works.size(); ++i) try {
            const Callback<void()> work = works[i]; // copied, because the call may add to `works`
            work();
        } catch (...) {
            LogCaught("the engine's work of a frame");
        }
}

void World::Enlist(Component& component) {
    static constexpr std::array orders{&WorldSettings::fixedUpdateOrder, &WorldSettings::updateOrder,
                                       &WorldSettings::lateUpdateOrder};
    for (const StepKind step : {FixedUpdate, Update, LateUpdate})
        if (component.GetType().overridden & Type::FixedUpdate << step)
            m_steps[step].entries.push_back(
                {&component, OrderOf(component.GetType(), Shared<WorldSettings>().*orders[step])});
}

void World::Join() {
    // Uses an index because OnStart may activate more components. Those that are appended
    // meanwhile are handled in the same pass.
    for (std::size_t i = 0; i < m_activated.size(); ++i) {
        Component* component = m_activated[i].Get();
        if (!component) continue;
        component->m_joining = false;
        component->m_steps = component->m_active;
        // m_started makes sure that OnStart runs once, even if the component is deactivated and
        // activated again.
        if (component->m_active && !std::exchange(component->m_started, true)) component->Call(&Component::OnStart);
    }
    m_activated.clear();
    // Once set, the flag stays set, even if the scene is deactivated later.
    for (Scene* scene : m_scenes) scene->m_loaded |= scene->m_top->Active();
}

void World::Step(StepList& list, void (Component::*hook)()) {
    // Entries before `sorted` are in order, and each new one is inserted behind those of equal
    // order. With orders 1, 3, 3 and a new 2, the new entry moves to index 1; a new 3 would stay
    // at the end.
    for (const auto begin = list.entries.begin(); list.sorted < list.entries.size(); ++list.sorted) {
        const auto entry = begin + list.sorted;
        std::rotate(std::ranges::upper_bound(begin, entry, entry->order, {}, &StepList::Entry::order), entry,
                    entry + 1);
    }
    // Components that a hook adds lie beyond `sorted`, so they wait for the next call of Step.
    for (std::size_t i = 0; i < list.sorted; ++i)
        if (Component* component = list.entries[i].component; component->m_steps) component->Call(hook);
}

void World::Bury() {
    // Repeat until nothing is marked: callbacks such as OnDestroy may mark more objects and components for destruction.
    while (!m_doomedObjects.empty() || !m_doomedComponents.empty()) {
        for (std::size_t i = 0; i < m_doomedComponents.size(); ++i)
            if (Component* component = m_doomedComponents[i].Get()) component->RemoveNow();
        m_doomedComponents.clear();
        for (std::size_t i = 0; i < m_doomedObjects.size(); ++i)
            if (Object* object = m_doomedObjects[i].Get()) object->DestroyNow();
        m_doomedObjects.clear();
    }
    // Runs backwards, because Close() erases the scene from m_scenes. A deserted scene stays open
    // while it is the active one.
    for (std::size_t i = m_scenes.size(); i-- > 0;)
        if (Scene* scene = m_scenes[i]; scene->m_deserted && !scene->m_top->m_firstChild && m_activeScene != scene)
            scene->Close();
}

void World::FreeMemory() {
    if (std::exchange(m_stepsHaveGone, false)) {
        const auto hasGone = [](const StepList::Entry& entry) { return !entry.component->m_object; };
        for (StepList& list : m_steps) {
            // Must be counted before the entries are erased. If 2 of the first 5 entries have
            // gone, 3 sorted ones remain, and erase_if keeps their order.
            list.sorted -= std::ranges::count_if(std::span(list.entries).first(list.sorted), hasGone);
            std::erase_if(list.entries, hasGone);
        }
    }
    const auto isNeeded = [this](const Tracked* gone) {
        const auto* object = dynamic_cast<const Object*>(gone);
        // An object whose routines, or those of its components, still run is kept for a later
        // frame. After quitting, nothing is kept.
        return !m_hasQuit &&
               (gone->HasRoutines() || (object && std::ranges::any_of(object->m_components, &Component::HasRoutines)));
    };
    // Delete only the objects that are in m_gone now. If destructors add more objects, the next FreeMemory() deletes
    // them, after it has removed their components from m_steps.
    const std::size_t known = m_gone.size();
    for (std::size_t i = 0; i < known; ++i)
        if (!isNeeded(m_gone[i])) delete std::exchange(m_gone[i], nullptr);
    std::erase(m_gone, nullptr);
    Asset::FreeDestroyed();
}

template <class... Arguments> void World::Tell(void (Component::*notice)(Arguments...), Arguments... arguments) {
    // Checks each component again, because an earlier notice may have destroyed or deactivated it.
    for (const Ref<Component>& component : Scene::FindAll<Component>())
        if (component && component->m_created && component->ShouldRun()) component->Call(notice, arguments...);
}

void World::SetFocus(bool focused) {
    World& world = Present();
    // Tells nobody if the state is the same as before.
    if (std::exchange(world.m_focused, focused) == focused) return;
    TellListeners(world.m_onFocus, focused);
    world.Tell(&Component::OnFocus, focused);
}

void World::SetPaused(bool paused) {
    World& world = Present();
    if (std::exchange(world.m_paused, paused) == paused) return;
    TellListeners(world.m_onPause, paused);
    world.Tell(&Component::OnPause, paused);
}

Listeners<bool>& World::OnFocus() { return Present().m_onFocus; }
Listeners<bool>& World::OnPause() { return Present().m_onPause; }
Listeners<>& World::OnQuitting() { return Present().m_onQuitting; }
Listeners<>& World::OnQuit() { return Present().m_onQuit; }

// Pauses the game first, as a phone does before it closes a game. The game saves when it is paused, and has the rest of
// the frame to finish this.
void World::RequestQuit() {
    Present().m_quitRequested = true;
    SetPaused(true);
}

void World::Quit() {
    m_isQuitting = true;
    TellListeners(m_onQuitting);
    // Components are told while their scenes still exist and are active, so this must come before
    // DestroyScenes.
    Tell(&Component::OnQuit);
    TellListeners(m_onQuit);
    DestroyScenes();
    m_hasQuit = true;
}

// Deactivates all scenes before it destroys any. The latest scene is destroyed first, because it may use objects of
// earlier scenes.
void World::DestroyScenes() {
    // Holds references in a copy, because deactivating a scene runs callbacks that may close
    // others.
    const std::vector<Ref<Scene>> scenes = Scene::All();
    for (const Ref<Scene>& scene : std::views::reverse(scenes))
        if (scene) scene->m_top->SetActive(false);
    m_lasting->m_top->SetActive(false);
    while (!m_scenes.empty()) m_scenes.back()->Close();
    while (Object* root = m_lasting->m_top->m_firstChild) root->DestroyNow();
}

void World::DestroyEverything() {
    // Must be set before FreeMemory runs. Otherwise objects with unfinished routines would stay in
    // m_gone and the loop would not end.
    m_hasQuit = true;
    do {
        DestroyScenes();
        while (Object* root = m_templates->m_firstChild) root->DestroyNow();
        FreeMemory();
        Asset::DestroyAll();
    } while (!m_gone.empty());
}

}
