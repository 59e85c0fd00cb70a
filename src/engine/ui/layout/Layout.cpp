/*
 * Collects rectangles whose layout is out of date and solves them before drawing. Mark() climbs
 * from a changed rectangle to the outermost group around it, makes the groups on the way forget
 * their results, and queues that root. Run() then alternates between sending notices, whose
 * watchers may mark more, and solving the queued roots. Flags in each rectangle keep it from being
 * queued twice, and Flush() solves without sending notices.
 */
#include "engine/ui/layout/Layout.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasList.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/layout/SizeFitter.h"
#include <algorithm>

namespace engine {
namespace {

// Limits layouts that keep marking each other. What is left after the last round stays queued.
constexpr int mostRounds = 4;

// A null rectangle has depth 0, and a parent always has a smaller depth than its children, so
// sorting by depth puts parents first.
int DepthOf(const Ref<Rectangle>& rectangle) {
    int depth = 0;
    for (Ref<Object> object = rectangle ? &rectangle->GetObject() : nullptr; object; object = object->Parent()) ++depth;
    return depth;
}

// Returns the group that places this object, or null.
Ref<LayoutGroup> GroupAround(const Object& object) {
    const Ref<Object> parent = object.Parent();
    const Ref<LayoutGroup> group = parent ? FindActive<LayoutGroup>(*parent) : nullptr;
    return group && !LayoutElement::Ignores(object) ? group : nullptr;
}

// An exception is caught for each watcher separately, so the others still get the notice.
void Tell(const Rectangle& rectangle, void (RectangleWatcher::*notice)()) {
    for (const Ref<RectangleWatcher>& watcher : rectangle.GetObject().FindAll<RectangleWatcher>()) {
        const Ref<Component> component = watcher.As<Component>();
        if (!component || !component->Active()) continue;
        try {
            ((*watcher).*notice)();
        } catch (...) {
            LogCaught("a notice of the layout");
        }
    }
}

}

Layout::Layout() { World::During(Stage::Layout, Bind<&Layout::Run>(this)); }

// Marks the outermost layout group around the rectangle for the next layout update. Nested groups depend on each other
// and are updated together.
void Layout::Mark(Rectangle& rectangle) {
    if (!rectangle.GetObject().Active()) return;
    Rectangle* root = &rectangle;
    Ref<LayoutGroup> outermost = FindActive<LayoutGroup>(root->GetObject());
    if (outermost) outermost->Forget();
    while (const Ref<LayoutGroup> group = GroupAround(root->GetObject())) {
        group->Forget();
        outermost = group;
        root = &group->GetRectangle();
    }
    // Without a group or a fitter, nothing here would set a size, so there is nothing to queue.
    if (!outermost && !FindActive<SizeFitter>(root->GetObject())) return;
    if (!std::exchange(root->m_awaitsLayout, true)) Shared<Layout>().m_marked.push_back(root);
}

// Flush() solves everything that is marked, not just the objects below this rectangle.
void Layout::Now(Rectangle& rectangle) {
    rectangle.GetObject().Walk(Include::Active, [](const Object& object) {
        if (const Ref<Rectangle> inner = object.Find<Rectangle>()) Mark(*inner);
        return true;
    });
    Flush();
}

void Layout::AllNow() {
    Layout& layout = Shared<Layout>();
    // A watcher can call this during Run(). A nested Run() would erase notices that the outer
    // SendNotices() is still counting on, so only the marked elements are solved.
    if (layout.m_running) Flush();
    else layout.Run();
}

void Layout::Flush() {
    Layout& layout = Shared<Layout>();
    for (int round = 0; round < mostRounds && !layout.m_marked.empty(); ++round) layout.SolveMarked();
}

Extent Layout::ExtentOf(const Rectangle& rectangle, Axis axis) {
    const Object& object = rectangle.GetObject();
    const Ref<LayoutElement> element = FindActive<LayoutElement>(object);
    Extent content;
    if (const Ref<LayoutGroup> group = FindActive<LayoutGroup>(object)) {
        content = group->GetExtent(axis);
    } else if (const Ref<Graphic> graphic = object.Find<Graphic>()) {
        // Use the graphic's size even if the graphic is disabled: it keeps its space in the layout.
        if (!element || Along(element->PreferredSize(), axis) < 0) content.preferred = graphic->PreferredSize(axis);
    }
    return element ? element->Override(content, axis) : content;
}

void Layout::NoteResized(Rectangle& rectangle) {
    // One entry serves both kinds of notice, so the rectangle is added only if neither flag was
    // set before.
    if (!std::exchange(rectangle.m_resized, true) && !rectangle.m_childrenChanged)
        Shared<Layout>().m_noticed.push_back(rectangle);
    Mark(rectangle);
}

void Layout::NoteChildrenChanged(Rectangle& rectangle) {
    if (!std::exchange(rectangle.m_childrenChanged, true) && !rectangle.m_resized)
        Shared<Layout>().m_noticed.push_back(rectangle);
    if (FindActive<LayoutGroup>(rectangle.GetObject())) Mark(rectangle);
}

void Layout::Run() {
    Shared<CanvasList>().FollowScreen();
    m_running = true;
    for (int round = 0; round < mostRounds && !(m_noticed.empty() && m_marked.empty()); ++round) {
        SendNotices();
        SolveMarked();
    }
    m_running = false;
}

void Layout::SendNotices() {
    // Notices that watchers add meanwhile land behind this count. They survive the erase below and
    // wait for the next round.
    const std::size_t count = m_noticed.size();
    for (std::size_t i = 0; i < count; ++i) {
        const Ref<Rectangle> rectangle = m_noticed[i];
        if (!rectangle) continue;
        // Both flags are cleared before the calls, so that a change made by a watcher queues the
        // rectangle again.
        const bool resized = std::exchange(rectangle->m_resized, false);
        const bool childrenChanged = std::exchange(rectangle->m_childrenChanged, false);
        if (resized) Tell(*rectangle, &RectangleWatcher::OnResized);
        // The first notice may have destroyed the rectangle, so it is tested again.
        if (childrenChanged && rectangle) Tell(*rectangle, &RectangleWatcher::OnChildrenChanged);
    }
    m_noticed.erase(m_noticed.begin(), m_noticed.begin() + count);
}

// Updates all marked elements, parents before children. Each element is updated only once: if it is marked again
// meanwhile, it waits for the next call.
void Layout::SolveMarked() {
    // Solving can lead back here through Flush(). A nested call would sort and erase the list
    // while the loop below walks it.
    if (std::exchange(m_solving, true)) return;
    ++m_round;
    std::ranges::sort(m_marked, {}, [](const Ref<Rectangle>& root) {
        return std::pair(DepthOf(root), root ? root->InstanceId() : 0);
    });
    for (std::size_t i = 0; i < m_marked.size(); ++i) {
        const Ref<Rectangle> root = m_marked[i];
        // A root that was already solved in this round keeps its entry and its flag, and so stays
        // queued for the next call.
        if (!root || std::exchange(root->m_layoutRound, m_round) == m_round) continue;
        // The entry is emptied, not erased, so that the indices stay valid while Solve() may
        // append to the list.
        m_marked[i] = {};
        root->m_awaitsLayout = false;
        Solve(*root);
    }
    std::erase(m_marked, Ref<Rectangle>());
    m_solving = false;
}

void Layout::Solve(Rectangle& root) {
    const Object& object = root.GetObject();
    // If a LayoutGroup places this object, update that group. Mark(root) finds the group and marks it for an update.
    if (GroupAround(object)) return Mark(root);
    try {
        for (const Axis axis : bothAxes) {
            // The fitter goes first, because the group then divides the size that the fitter has
            // set.
            if (const Ref<SizeFitter> fitter = FindActive<SizeFitter>(object)) fitter->FitAlong(axis);
            if (const Ref<LayoutGroup> group = FindActive<LayoutGroup>(object)) group->Arrange(axis);
        }
    } catch (...) {
        LogCaught("the layout");
    }
}

}
