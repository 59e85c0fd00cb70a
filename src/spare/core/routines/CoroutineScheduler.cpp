/*
 * Steps routines on demand and decides when the wait of each one is over. UpdateAllCoroutines
 * stores the frame and time, then passes each due node to UpdateCoroutine, which clears the old
 * wait, runs one step and records the next wait. Frames and After write their wait into the node
 * that is being stepped, so they depend on m_stepping.
 */
#include "spare/core/routines/CoroutineScheduler.h"

namespace Quovell {

CoroutineScheduler::Node CoroutineScheduler::StartCoroutine(Routine fiber) {
    const Node node = std::make_shared<CoroutineNode>(std::move(fiber));
    AddCoroutine(node);
    return node;
}

void CoroutineScheduler::AddCoroutine(Node node) {
    // The flag keeps a node from being listed twice, which would step it twice per update.
    if (!std::exchange(node->m_listed, true)) m_nodes.push_back(std::move(node));
}

void CoroutineScheduler::RemoveCoroutine(const Node& node) {
    if (std::erase(m_nodes, node) > 0) node->m_listed = false;
}

void CoroutineScheduler::StopAllCoroutines() {
    for (const Node& node : std::exchange(m_nodes, {})) node->m_listed = false;
}

void CoroutineScheduler::UpdateAllCoroutines(int frame, float time) {
    m_currentFrame = frame;
    m_currentTime = time;
    // Loops over a copy because a step can add or remove routines. m_listed skips those removed
    // during this pass, and added ones first run in the next.
    for (const Node& node : PooledList<Node>(m_nodes.rbegin(), m_nodes.rend()))
        if (node->m_listed && IsDue(*node)) UpdateCoroutine(node);
}

bool CoroutineScheduler::IsDue(const CoroutineNode& node) const {
    if (node.m_waitForFrame) return *node.m_waitForFrame <= m_currentFrame;
    if (node.m_waitForTime) return *node.m_waitForTime <= m_currentTime;
    // A node without any wait is due at once, as is a newly added one.
    return !node.m_waitForCoroutine || node.m_waitForCoroutine->m_finished;
}

void CoroutineScheduler::UpdateCoroutine(Node node) {
    // Must be cleared before the step, because Frames and After fill them in during it.
    node->m_waitForFrame.reset();
    node->m_waitForTime.reset();
    node->m_waitForCoroutine.reset();

    Node outer = std::exchange(m_stepping, node);
    node->m_finished = !node->m_fiber.Step();
    m_stepping = std::move(outer);
    if (node->m_finished) return RemoveCoroutine(node);
    // Frames and After return NextFrame() only as a placeholder. Without this check, the code
    // below would replace their wait with a single frame.
    if (node->m_waitForFrame || node->m_waitForCoroutine) return;

    const Wait wait = node->m_fiber.Waiting();
    if (wait.moment != Moment::Frame || wait.real)
        throw std::invalid_argument("CoroutineScheduler: Unexpected coroutine yield type: a wait of the world");
    if (wait.seconds > 0) node->m_waitForTime = m_currentTime + float(wait.seconds);
    else node->m_waitForFrame = m_currentFrame + 1;
}

Wait CoroutineScheduler::Frames(int count) {
    if (!m_stepping) ThrowMissing();
    m_stepping->m_waitForFrame = m_currentFrame + count;
    return NextFrame();
}

Wait CoroutineScheduler::After(Node other) {
    if (!m_stepping) ThrowMissing();
    m_stepping->m_waitForCoroutine = std::move(other);
    return NextFrame();
}

}
