#pragma once
#include "core/Engine.h"

namespace Quovell {

// A routine of a CoroutineScheduler, with the frame, time or other routine that it waits for.
class CoroutineNode {
public:
    explicit CoroutineNode(Routine fiber) : m_fiber(std::move(fiber)) {}
    bool Finished() const { return m_finished; }

private:
    friend class CoroutineScheduler;

    Routine m_fiber;
    bool m_finished = false, m_listed = false;
    std::optional<int> m_waitForFrame;
    std::optional<float> m_waitForTime;
    std::shared_ptr<const CoroutineNode> m_waitForCoroutine;
};

// Runs routines whenever the owner calls UpdateAllCoroutines. The owner also decides on the frame number and the time.
class CoroutineScheduler : public Tracked {
public:
    using Node = std::shared_ptr<CoroutineNode>;

    // Adds a routine, which starts in the next UpdateAllCoroutines. It can await NextFrame(), Frames(n), Seconds(n),
    // After(node) and other routines, but not Until().
    Node StartCoroutine(Routine fiber);
    void AddCoroutine(Node node);
    // Stops a routine. If other routines wait for this one with After(), they never continue.
    void RemoveCoroutine(const Node& node);
    void StopAllCoroutines();
    bool HasCoroutines() const { return !m_nodes.empty(); }

    // Runs one step of each routine whose wait is over, the newest routine first. Throws if a routine awaits something
    // that the scheduler doesn't support.
    void UpdateAllCoroutines(int frame, float time);
    void UpdateCoroutine(Node node);

    // Waits for `count` frames. Only for use in a routine of this scheduler: co_await scheduler.Frames(3);
    Wait Frames(int count);
    // Waits until the routine `other` has finished. Only for use in a routine of this scheduler.
    Wait After(Node other);

private:
    bool IsDue(const CoroutineNode& node) const;

    std::vector<Node> m_nodes; // oldest first
    Node m_stepping;
    int m_currentFrame = 0;
    float m_currentTime = 0;
};

}
