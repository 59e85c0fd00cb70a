#include "engine/assets/BundleCache.h"
#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/io/BackgroundWriter.h"
#include "engine/io/Binary.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include <map>

// A file in the cache contains a bundle, followed by its CRC-32.
namespace engine::BundleCache {
namespace {

struct Uses {
    std::map<std::string, Ref<AssetBundle>> byFile;
};

std::string Folder() { return Paths::Join(Folders::Data(), "BundleCache"); }

bool IsUnused(const std::string& file, double seconds) {
    const auto& uses = Shared<Uses>().byFile;
    if (const auto use = uses.find(file); use != uses.end() && use->second) return false;
    const Result<DateTime> lastUse = Files::LastWriteTime(file);
    return seconds <= 0 || !lastUse || (DateTime::UtcNow() - *lastUse).TotalSeconds() >= seconds;
}

}

Result<> DropUnusedFor(double seconds) {
    if (!Files::FolderExists(Folder())) return {};
    const Result<std::vector<std::string>> files = Files::List(Folder());
    if (!files) return Failure(files.error());
    Result<> outcome;
    for (const std::string& file : *files)
        if (IsUnused(file, seconds))
            if (Result<> deleted = Files::Delete(file); !deleted) outcome = std::move(deleted);
    return outcome;
}

Result<> DropAll() { return Files::DeleteFolder(Folder()); }

std::string FileOf(std::string_view address, BundleVersion version) {
    const std::string_view name = Paths::FileName(address.substr(0, address.find_first_of("?#")));
    // Use a hash of the name in the path, because a server has chosen the name and it may be unsafe.
    return Paths::Join(Folder(), Crypto::Md5Hex(name) + "-" + version.ToText());
}

std::optional<std::string> Read(const std::string& file) {
    Result<std::string> bytes = Files::Read(file);
    if (!bytes || bytes->size() < sizeof(std::uint32_t)) return {};
    const std::size_t length = bytes->size() - sizeof(std::uint32_t);
    std::string_view tail = std::string_view(*bytes).substr(length);
    const std::optional<std::uint32_t> checksum = TakeLittleEndian<std::uint32_t>(tail);
    bytes->resize(length);
    if (checksum != Crypto::Crc32(*bytes)) return {};
    return std::move(*bytes);
}

void Write(const std::string& file, std::string bytes, Ref<AssetBundle> bundle) {
    AppendLittleEndian(bytes, Crypto::Crc32(bytes));
    BackgroundWriter::Write(file, bytes,
                            {[](const std::string& error) { LogWarning("A bundle could not be cached: {}", error); }});
    Shared<Uses>().byFile[file] = bundle;
}

void NoteUse(const std::string& file, Ref<AssetBundle> bundle) {
    Shared<Uses>().byFile[file] = bundle;
    // Store the time of use as the file's write time, because the cache deletes files that are unused for long. Ignore
    // an error: at worst, the file is deleted too early and must be downloaded again.
    (void)Files::SetLastWriteTime(file, DateTime::UtcNow());
}

}
