#pragma once
#include <cstdlib>
#include <string_view>

// Defines a fuzz test for a function that reads outside data: FUZZ_TARGET(json) { (void)Parse(input); }
// It runs in a world with its own data folder, and logs nothing. Its sample inputs are in corpus/json. When an input
// has revealed a fault, add it there together with the fix.
#define FUZZ_TARGET(name)                                                                                              \
    static void Fuzz_##name(std::string_view input);                                                                   \
    static const FuzzTarget fuzzTarget_##name(#name, &Fuzz_##name);                                                    \
    static void Fuzz_##name(std::string_view input)

// Runs one frame in the world of the fuzz target.
void RunFrame();

struct FuzzTarget {
    FuzzTarget(std::string_view name, void (*read)(std::string_view input));
};

// Checks what must hold for every input. If it doesn't, the fuzzer stops and keeps the input.
inline void Require(bool holds) {
    if (!holds) std::abort();
}
