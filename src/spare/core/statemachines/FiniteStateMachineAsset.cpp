/*
 * Builds state machines from JSON on demand and counts the callers that use them. AcquireFSM
 * starts a build or shares the one in progress, and ProcessFSM stores the result and picks the
 * machine named in the asset. When the last caller has called ReleaseFSM, the machines are
 * released if the asset's settings allow it.
 */
#include "spare/core/statemachines/FiniteStateMachineAsset.h"
#include "core/logging/QVOutput.h"
#include "core/routines/QVCoroutine.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"

namespace Quovell {

REGISTER_TYPE(FiniteStateMachineAsset);

Routine FiniteStateMachineAsset::AcquireFSM() {
    // Counted before the wait, so that Build can tell at its end whether anyone still wants the
    // machines.
    ++m_refCount;
    const bool holdsMachines = m_built && !m_built->holders.empty();
    // Use QVCoroutine, so that the build goes on even if the calling component is destroyed.
    if (!holdsMachines && !m_building) m_building = QVCoroutine::Start(Build());
    co_await Until([this] { return !m_building; });
}

void FiniteStateMachineAsset::ReleaseFSM() {
    // After two acquisitions, the first release lowers the count to 1 and keeps the machines; the
    // second releases them. Surplus calls have no effect.
    if (m_refCount > 0 && --m_refCount == 0) ReleaseMachines();
}

void FiniteStateMachineAsset::ReleaseMachines() {
    if (m_built && m_releaseOnDestroy) m_built->Release();
}

Routine FiniteStateMachineAsset::Build() {
    const FSMClassFactory::Options options{m_reuseExisting, m_isOverwriteOk};
    if (m_embeddedJSON.empty())
        ProcessFSM(co_await FSMClassFactory::ConstructFSMsFromFile(m_relativePathToJSON, options));
    else ProcessFSM(co_await FSMClassFactory::ConstructFSMs(m_embeddedJSON, options));
    // If all callers released the asset during the build, ReleaseFSM came too early for these
    // machines, so they are released here.
    if (m_refCount == 0) ReleaseMachines();
    // Also invoked when ProcessFSM has reported errors, so listeners must check FSM() for null.
    m_onInitialisationComplete.Invoke(*this);
}

void FiniteStateMachineAsset::ProcessFSM(FSMClassFactory::Built built) {
    const auto report = [this](std::string_view what) {
        QVOutput::LogError("{}. Asset: {}, File: {}", what, Name(),
                           m_relativePathToJSON.empty() ? "Embedded JSON" : m_relativePathToJSON);
    };
    // Returns before anything is stored, so the results of an earlier build stay in place.
    if (!built.errors.empty()) return report("Errors occurred when creating FSM");
    const FSMClassFactory::Machines& machines = m_built.emplace(std::move(built)).machines;
    m_fsm = machines.contains(m_name) ? machines.at(m_name) : nullptr;
    // These errors don't discard the machines: GetFSMByName can still find them.
    if (machines.empty()) report("Loaded FSM JSON contains no FSMs");
    else if (m_name.empty()) report("FSM name has not been specified");
    else if (!m_fsm) report(fmt::format("Failed to find FSM with name '{}'", m_name));
}

std::shared_ptr<FiniteStateMachine> FiniteStateMachineAsset::GetFSMByName(std::string_view name) const {
    if (!m_built) return nullptr;
    if (m_built->machines.contains(name)) return m_built->machines.at(name);
    QVOutput::LogError("Failed to find FSM with name '{}'. Asset: {}", name, Name());
    return nullptr;
}

std::optional<std::string> FiniteStateMachineAsset::GetJSON() const {
    if (!IsBlank(m_embeddedJSON)) return m_embeddedJSON;
    if (IsBlank(m_relativePathToJSON)) return {};
    const Result<std::string> text = Files::ReadText(Paths::Join(Folders::Package(), m_relativePathToJSON));
    return text ? std::optional(*text) : std::nullopt;
}

}
