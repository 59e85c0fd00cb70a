#pragma once
#include "core/Engine.h"

namespace Quovell {

// One routine of a CoroutineScheduler, and what it waits for.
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

// Runs routines by a frame number and a time that its owner gives it, apart from the world's. They may await
// NextFrame(), Seconds(n), other routines and the two waits below; no condition is asked.
class CoroutineScheduler : public Tracked {
public:
    using Node = std::shared_ptr<CoroutineNode>;

    // Its first step comes in the next pass.
    Node StartCoroutine(Routine fiber);
    void AddCoroutine(Node node);
    // Neither marks a node as finished.
    void RemoveCoroutine(const Node& node);
    void StopAllCoroutines();
    bool HasCoroutines() const { return !m_nodes.empty(); }

    // One pass, the newest routine first. Throws for a wait that it does not know.
    void UpdateAllCoroutines(int frame, float time);
    void UpdateCoroutine(Node node);

    // For the routine that is taking its step.
    Wait Frames(int count);
    Wait After(Node other);

private:
    bool IsDue(const CoroutineNode& node) const;

    std::vector<Node> m_nodes; // oldest first
    Node m_stepping;
    int m_currentFrame = 0;
    float m_currentTime = 0;
};

}
