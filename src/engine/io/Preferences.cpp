/*
 * Keeps the preferences in a map in memory and writes them to their file as a whole. The getters
 * and setters go through the shared Store, whose constructor loads the file. Setters and deletions
 * use Change, which marks the store as changed, and Save writes only after such a mark. Encode and
 * Decode mirror each other without touching the disk, so a change to the format must be made in
 * both.
 */
#include "engine/io/Preferences.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/io/Binary.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/scene/World.h"

namespace engine::Preferences {

namespace {

// The file begins with this text, and ends with the CRC-32 of everything before.
constexpr std::string_view mark = "ZVPREFS1";
// Each entry of the file has a key, one of these letters, and a value.
constexpr char integerKind = 'i', textKind = 't';

using Value = Values::mapped_type;

// Cuts one value off the front of the bytes. An unknown letter gives nothing, which makes Decode
// reject the file.
std::optional<Value> TakeValue(std::string_view& bytes) {
    const std::optional<char> kind = TakeLittleEndian<char>(bytes);
    if (kind == integerKind) return TakeLittleEndian<std::int32_t>(bytes);
    if (kind == textKind) return std::optional<std::string>(TakeSizedText(bytes));
    return {};
}

// Holds all preferences in memory. The constructor reads them from their file.
class Store : public Tracked {
public:
    Store() {
        Load();
        // Without a World, only the destructor and direct calls of Save write the file.
        if (World::Exists()) World::OnQuit().Add(Bind<&Store::SaveOrWarn>(this));
    }
    ~Store() override { SaveOrWarn(); } // saves values that were set while quitting

    const Values& Read() const { return m_values; }
    // Counts as a change even if the caller alters nothing, such as when deleting a missing key.
    // Don't keep the reference: changes made through it after a Save would not be noticed.
    Values& Change() {
        m_changed = true;
        return m_values;
    }

    Result<> Save() {
        if (!m_changed) return {};
        if (!m_readError.empty()) return Failure(m_readError);
        Result<> written = Files::Write(m_path, Encode(m_values));
        // After a failed write the mark stays, so the next Save tries again.
        m_changed = !written;
        return written;
    }

private:
    // A missing file is no error and leaves the map empty. Only a failed read sets m_readError and
    // so blocks saving. Content that Decode rejects doesn't, so the next saved change replaces
    // that file.
    void Load() {
        if (!Files::Exists(m_path)) return;
        const Result<std::string> bytes = Files::Read(m_path);
        if (!bytes) m_readError = bytes.error();
        Result<Values> values = bytes ? Decode(*bytes) : Failure(m_readError);
        if (values) m_values = std::move(*values);
        else LogWarning("Starting without preferences. {}", values.error());
    }

    void SaveOrWarn() {
        if (const Result<> saved = Save(); !saved) LogWarning("The preferences were not saved. {}", saved.error());
    }

    const std::string m_path = Paths::Join(Folders::Data(), "preferences");
    Values m_values;
    bool m_changed = false;
    // Why the preferences file could not be read, or empty. After an error, the file is never overwritten, because its
    // content may still be intact.
    std::string m_readError;
};

// A value of the other type gives null, just like a missing key. The pointer leads into the map
// and must be used before the entry changes.
template <class T> const T* Find(std::string_view key) {
    const Values& values = Shared<Store>().Read();
    const auto entry = values.find(key);
    return entry == values.end() ? nullptr : std::get_if<T>(&entry->second);
}

}

bool Has(std::string_view key) { return Shared<Store>().Read().contains(key); }

int GetInt(std::string_view key, int fallback) {
    const int* value = Find<int>(key);
    return value ? *value : fallback;
}

std::string GetText(std::string_view key, std::string_view fallback) {
    const std::string* value = Find<std::string>(key);
    return value ? *value : std::string(fallback);
}

void SetInt(std::string_view key, int value) { Shared<Store>().Change()[std::string(key)] = value; }
void SetText(std::string_view key, std::string_view value) {
    Shared<Store>().Change()[std::string(key)] = std::string(value);
}
void Delete(std::string_view key) { Shared<Store>().Change().erase(std::string(key)); }
void DeleteAll() { Shared<Store>().Change().clear(); }
Result<> Save() { return Shared<Store>().Save(); }

// The map is sorted, so equal values give equal bytes. The entry "volume" = 5 becomes the sized
// text "volume", the letter 'i' and the bytes 05 00 00 00.
std::string Encode(const Values& values) {
    std::string bytes(mark);
    for (const auto& [key, value] : values) {
        AppendSizedText(bytes, key);
        const int* integer = std::get_if<int>(&value);
        bytes += integer ? integerKind : textKind;
        if (integer) AppendLittleEndian<std::int32_t>(bytes, *integer);
        else AppendSizedText(bytes, std::get<std::string>(value));
    }
    AppendLittleEndian(bytes, Crypto::Crc32(bytes));
    return bytes;
}

Result<Values> Decode(std::string_view bytes) {
    constexpr std::size_t checksumSize = sizeof(std::uint32_t);
    // The shortest valid file has 8 + 4 = 12 bytes and no entries. With fewer, the checksum would
    // overlap the mark, and removing the mark below could go past the end.
    if (!bytes.starts_with(mark) || bytes.size() < mark.size() + checksumSize)
        return Failure("This is no preferences file");
    std::string_view checksum = bytes.substr(bytes.size() - checksumSize);
    bytes.remove_suffix(checksumSize);
    if (TakeLittleEndian<std::uint32_t>(checksum) != Crypto::Crc32(bytes))
        return Failure("The preferences file is damaged");

    Values values;
    // Needs no step, because taking a key and a value shortens the bytes.
    for (bytes.remove_prefix(mark.size()); !bytes.empty();) {
        const std::optional<std::string_view> key = TakeSizedText(bytes);
        std::optional<Value> value = TakeValue(bytes);
        if (!key || !value) return Failure("The preferences file has a broken entry");
        // If a key occurs twice, emplace keeps the first value.
        values.emplace(*key, std::move(*value));
    }
    return values;
}

}
