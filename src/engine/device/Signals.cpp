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

std::atomic<bool> s_quitAsked = false; // a signal handler can reach nothing but a static

constexpr int quitSignals[] = {SIGINT, SIGTERM, SIGHUP};

std::array<char, 4096> s_crashFile{};

// Only the plainest calls are allowed here. The signal comes again behind it, and ends the program as usual.
void NoteCrash(int signal) {
    const int file = ::open(s_crashFile.data(), O_WRONLY | O_APPEND);
    for (const std::string_view text : {Signals::crashLine, std::string_view("\n")})
        if (::write(file, text.data(), text.size()) < 0) break;
    std::raise(signal);
}

void WatchForCrashes() {
    static std::array<std::byte, 1 << 16> room; // the stack may be what has run out
    const stack_t stack{.ss_sp = room.data(), .ss_size = room.size()};
    sigaltstack(&stack, nullptr);
    struct sigaction action{};
    action.sa_handler = &NoteCrash;
    action.sa_flags = SA_RESETHAND | SA_ONSTACK;
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
        struct sigaction present{};
        sigaction(signal, nullptr, &present);
        if (present.sa_handler == SIG_DFL) sigaction(signal, &action, nullptr); // a sanitizer has its own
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
    std::signal(SIGXFSZ, SIG_IGN); // the write fails instead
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
