#pragma once
#include <cstdlib>
#include <string_view>

// A reader of outside data under test: FUZZ_TARGET(json) { (void)Parse(input); }
// It runs in a world whose log is silent, with a data folder of its own. Its seeds lie in corpus/json, and an input
// that has broken it joins them with the mend.
#define FUZZ_TARGET(name)                                                                                              \
    static void Fuzz_##name(std::string_view input);                                                                   \
    static const FuzzTarget fuzzTarget_##name(#name, &Fuzz_##name);                                                    \
    static void Fuzz_##name(std::string_view input)

// A frame in the target's world.
void RunFrame();

struct FuzzTarget {
    FuzzTarget(std::string_view name, void (*read)(std::string_view input));
};

// What must hold for every input; where it does not, the fuzzer keeps the input.
inline void Require(bool holds) {
    if (!holds) std::abort();
}
