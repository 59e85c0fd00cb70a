#include "engine/device/Signals.h"
#include "engine/base/Log.h"
#include <array>
#include <atomic>
#include <csignal>
#include <cstdlib>
#include <exception>
#include <fcntl.h>
#include <unistd.h>

namespace engine {
namespace {

std::atomic<bool> s_quitAsked = false; // static, because signal handlers can only use static variables

constexpr int quitSignals[] = {SIGINT, SIGTERM, SIGHUP};

std::array<char, 4096> s_crashFile{};

// Signal handler for a crash. Adds crashLine to s_crashFile, then raises the signal again, which ends the program as
// usual. Only async-signal-safe functions are allowed here.
void NoteCrash(int signal) {
    const int file = ::open(s_crashFile.data(), O_WRONLY | O_APPEND);
    for (const std::string_view text : {Signals::crashLine, std::string_view("\n")})
        if (::write(file, text.data(), text.size()) < 0) break;
    std::raise(signal);
}

void WatchForCrashes() {
    // A separate stack for the signal handler: the program may have crashed because its own stack is full.
    static std::array<std::byte, 1 << 16> room;
    const stack_t stack{.ss_sp = room.data(), .ss_size = room.size()};
    sigaltstack(&stack, nullptr);
    struct sigaction action{};
    action.sa_handler = &NoteCrash;
    action.sa_flags = SA_RESETHAND | SA_ONSTACK;
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
        struct sigaction present{};
        sigaction(signal, nullptr, &present);
        // don't replace the handler of a sanitizer
        if (present.sa_handler == SIG_DFL) sigaction(signal, &action, nullptr);
    }
}

[[noreturn]] void ReportAndAbort() {
    try {
        if (const std::exception_ptr exception = std::current_exception()) std::rethrow_exception(exception);
        LogError("The program was ended by its runtime");
    } catch (...) {
        LogCaught("the program, which ends here");
    }
    std::abort();
}

}

void Signals::Install() {
    struct sigaction action{};
    action.sa_handler = [](int) { s_quitAsked = true; };
    action.sa_flags = SA_RESETHAND | SA_RESTART;
    for (const int signal : quitSignals) sigaction(signal, &action, nullptr);
    std::signal(SIGXFSZ, SIG_IGN); // a file that grows too large must cause a write error, and not end the program
    std::set_terminate(&ReportAndAbort);
    WatchForCrashes();
}

void Signals::NoteCrashIn(std::string_view file) {
    s_crashFile = {};
    file.copy(s_crashFile.data(), s_crashFile.size() - 1);
}

void Signals::EndAtOnce() {
    for (const int signal : quitSignals) std::signal(signal, SIG_DFL);
}

bool Signals::QuitAsked() { return s_quitAsked; }

}
