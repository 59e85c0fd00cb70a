/*
 * Checks that decoded preferences are equal after another round trip.
 */
#include "engine/io/Binary.h"
#include "engine/io/Crypto.h"
#include "engine/io/Preferences.h"
#include "fuzz/Fuzz.h"
#include <cstdlib>

using namespace engine;

FUZZ_TARGET(preferences) {
    (void)Preferences::Decode(input);

    // Add the right checksum, as an attacker would.
    std::string sealed(input);
    AppendLittleEndian(sealed, Crypto::Crc32(input));
    const Result<Preferences::Values> values = Preferences::Decode(sealed);
    // Compares values and not bytes, so the input may be written differently from what Encode
    // would write.
    if (values && Preferences::Decode(Preferences::Encode(*values)).value() != *values) std::abort();
}
