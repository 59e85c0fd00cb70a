/*
 * Provides a time-out with a fixed limit and one with a limit drawn from a range. Both work out
 * the names of their variables at construction and keep the values in the storage of the user.
 * OnEnter must come before the first update, because it prepares these variables, and OnLeave
 * removes them again.
 */
#pragma once
#include "spare/core/statemachines/FSMClass.h"

// State machine transitions that fire when a state has been active for some time.
namespace Quovell {

struct TimeoutArgs {
    float TimeoutSeconds = 0;
    std::string VariableName;

    DESCRIBE(TimeoutArgs, void, TimeoutSeconds, VariableName)
};
// Fires at the first update in which the elapsed time reaches TimeoutSeconds. A limit of 0
// therefore fires at the first update.
class FSMTransitionTimeout : public WithCtorArgs<FSMTransition, TimeoutArgs> {
public:
    static constexpr std::string_view DefaultVariableName = "elapsedSeconds";
    using WithCtorArgs::WithCtorArgs;

    // Adds adjustValue to the stored time and returns the result. A value other than 0 changes the
    // user's storage, although the method is const.
    float GetElapsedSeconds(IFSMUser& user, float adjustValue = 0) const;
    void SetElapsedSeconds(IFSMUser& user, float seconds) const;

private:
    void DoOnEnter(IFSMUser& user, const Action*) override { SetElapsedSeconds(user, 0); }
    bool DoUpdate(IFSMUser& user, FSMUpdateContext context) override;
    void DoOnLeave(IFSMUser& user, const Action*) override;

    const FSMVarName m_elapsed = GetVarName(m_arguments.VariableName, DefaultVariableName);
};

struct TimeoutRandomArgs {
    // The limits of the random draw, in seconds.
    float MinTimeoutSeconds = 0, MaxTimeoutSeconds = 0;
    std::string ElapsedVariableName, TimeoutVariableName;

    DESCRIBE(TimeoutRandomArgs, void, MinTimeoutSeconds, MaxTimeoutSeconds, ElapsedVariableName, TimeoutVariableName)
};
// Chooses a new random time-out whenever the state is entered.
class FSMTransitionTimeoutRandom : public WithCtorArgs<FSMTransition, TimeoutRandomArgs> {
public:
    static constexpr std::string_view DefaultElapsedName = "elapsedSeconds", DefaultTimeoutName = "timeoutSeconds";
    using WithCtorArgs::WithCtorArgs;

    float GetElapsedSeconds(IFSMUser& user, float adjustValue = 0) const;
    void SetElapsedSeconds(IFSMUser& user, float seconds) const;
    float GetTimeoutSeconds(IFSMUser& user) const;
    // Replaces the limit drawn on entry. The next entry draws again and overwrites it.
    void SetTimeoutSeconds(IFSMUser& user, float seconds) const;

private:
    void DoOnEnter(IFSMUser& user, const Action*) override;
    bool DoUpdate(IFSMUser& user, FSMUpdateContext context) override;
    void DoOnLeave(IFSMUser& user, const Action*) override;

    const FSMVarName m_elapsed = GetVarName(m_arguments.ElapsedVariableName, DefaultElapsedName),
                     m_timeout = GetVarName(m_arguments.TimeoutVariableName, DefaultTimeoutName);
};

}
