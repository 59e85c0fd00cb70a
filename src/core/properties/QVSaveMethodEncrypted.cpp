/*
 * Turns text into encrypted files in the data folder and back. GetFilePath maps a file type and an
 * identifier to the path that reads, writes, copies and single wipes use. Listing goes the other
 * way: it picks files by name and strips the known parts to get the identifiers back. The key from
 * the constructor and the initialisation vector must be the same for writing and reading a file. A
 * save, backup or load that fails is reported as false or as nothing.
 */
#include "core/properties/QVSaveMethodEncrypted.h"
#include "core/collections/ListExtensions.h"
#include "core/logging/QVOutput.h"
#include "core/platform/PlatformUtils.h"
#include "engine/assets/SceneLoading.h"
#include "engine/io/Binary.h"
#include "engine/io/Crypto.h"
#include "engine/io/Files.h"
#include "engine/io/Folders.h"
#include "engine/io/Paths.h"
#include "engine/text/Strings.h"
#include <thread>

namespace Quovell {
namespace {

constexpr std::string_view backupSuffix = "-backup";
constexpr std::size_t keyLength = 16;
constexpr int writeAttempts = 5;

// Files that were written with another value don't decrypt to their original text, so a change
// affects existing saves.
Setting<std::string> initialisationVector("property-store-iv", "Gq4#vT9!zK2&wP6$",
                                          "the initialisation vector (16 bytes) of the encrypted property files");

// LoadData takes the length off again with TakeSizedText, so both must change together.
Result<> WriteCiphertext(std::string_view path, std::string_view ciphertext) {
    std::string bytes;
    AppendSizedText(bytes, ciphertext);
    return Files::Write(path, bytes);
}

// Logs a failure and returns, so that one file that can't be deleted doesn't stop
// WipeAllSaveFiles.
void DeleteSaveFile(std::string_view path) {
    if (const Result<> deleted = Files::Delete(path); !deleted)
        QVOutput::LogError("QVSaveMethodEncrypted failed to delete a save file with the following exception{}",
                           deleted.error());
}

// Frees memory and disk space, and waits for 10 ms. Called after a failed write, so that the next attempt may succeed.
void MakeRoomAndPause() {
    (void)ReleaseUnusedAssets();
    PlatformUtils::ClearCache();
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
}

}

QVSaveMethodEncrypted::QVSaveMethodEncrypted(std::string_view key, std::string outputFileName)
    : m_outputFileName(std::move(outputFileName)), m_encryptionKey(Crypto::ToBase64(key).substr(0, keyLength)) {
    // Base64 turns each started group of 3 bytes into 4 characters: 9 bytes give 12 characters and
    // are rejected, 10 bytes give 16.
    if (m_encryptionKey.size() < keyLength) throw std::invalid_argument("The property store's key is too short.");
    // Each file name contains the empty string, so with an empty name OwnFiles would match the
    // whole data folder, and WipeAllSaveFiles would delete it.
    if (m_outputFileName.empty()) throw std::invalid_argument("The property store needs a file name.");
}

bool QVSaveMethodEncrypted::SaveData(FileType type, std::string_view content, std::string_view identifier) {
    const std::optional<std::string> path = GetFilePath(type, identifier);
    const Result<std::string> ciphertext = Crypto::EncryptAes(content, m_encryptionKey, initialisationVector());
    if (!path || !ciphertext) return false;
    // The text is encrypted once, and each attempt writes the same bytes. If all five fail, the
    // pauses block the calling thread for at least 50 ms.
    for (int attempt = 0; attempt < writeAttempts; ++attempt) {
        const Result<> written = WriteCiphertext(*path, *ciphertext);
        if (written) return true;
        QVOutput::LogError("Exception occurred during saving {0}{0}", written.error());
        MakeRoomAndPause();
    }
    return false;
}

bool QVSaveMethodEncrypted::BackupData(std::string_view identifier) {
    const auto primary = GetFilePath(FileType::Primary, identifier), backup = GetFilePath(FileType::Backup, identifier);
    // Copies the encrypted bytes as they are, so LoadData reads both file types in the same way.
    return primary && backup && Files::Copy(*primary, *backup);
}

std::optional<std::string> QVSaveMethodEncrypted::LoadData(FileType type, std::string_view identifier) const {
    const std::optional<std::string> path = GetFilePath(type, identifier);
    if (!path) return {};
    const Result<std::string> file = Files::Read(*path);
    if (!file) return {};

    // This is a view into `file`, which must stay alive until the text is decrypted.
    std::string_view bytes = *file;
    const std::optional<std::string_view> ciphertext = TakeSizedText(bytes);
    if (!ciphertext) return {};
    Result<std::string> text = Crypto::DecryptAes(*ciphertext, m_encryptionKey, initialisationVector());
    if (!text) return {};
    return std::move(*text);
}

std::optional<std::int64_t> QVSaveMethodEncrypted::TryGetSaveVersion(std::string_view identifier) const {
    const std::optional<std::string> path = GetFilePath(FileType::Primary, identifier);
    // Checked first, so that a save without a primary file gives nothing and logs no error.
    if (!path || !Files::Exists(*path)) return {};
    const Result<DateTime> written = Files::LastWriteTime(*path);
    // These are ticks of local time. GetLastSaveIdentifier compares them with versions stored
    // inside saves, so those need the same time base.
    if (written) return written->ToLocal().Ticks();
    QVOutput::LogError("Save version for save identifier '{}' at path '{}' threw the exception: {}", identifier, *path,
                       written.error());
    return {};
}

std::vector<std::string> QVSaveMethodEncrypted::GetAllSaveIdentifiers() const {
    std::vector<std::string> identifiers;
    for (const std::string& path : OwnFiles())
        ListExtensions::AddUnique(identifiers, GetSaveIdentifierFromFileName(Paths::Stem(path)));
    return identifiers;
}

void QVSaveMethodEncrypted::WipeSaveFile(std::string_view identifier) {
    // Deletes the backup too, because the store would otherwise load the save from it again.
    for (const FileType type : {FileType::Primary, FileType::Backup})
        if (const std::optional<std::string> path = GetFilePath(type, identifier)) DeleteSaveFile(*path);
}

void QVSaveMethodEncrypted::WipeAllSaveFiles() {
    for (const std::string& path : OwnFiles()) DeleteSaveFile(path);
}

std::optional<std::string> QVSaveMethodEncrypted::GetFilePath(FileType type, std::string_view identifier) const {
    // With the output file name "store" and the identifier "2", this gives "store2" and
    // "store2-backup".
    const std::string name =
        fmt::format("{}{}{}", m_outputFileName, identifier, type == FileType::Backup ? backupSuffix : "");
    if (!Paths::IsPlainName(name)) return {};
    return Paths::Join(Folders::Data(), name);
}

std::string QVSaveMethodEncrypted::GetSaveIdentifierFromFileName(std::string_view fileName) const {
    // Turns "store2-backup" back into "2". Every occurrence is removed, so an identifier that
    // contains the output file name or the suffix doesn't come back whole.
    return ReplaceAll(ReplaceAll(fileName, m_outputFileName, ""), backupSuffix, "");
}

std::vector<std::string> QVSaveMethodEncrypted::OwnFiles() const {
    std::vector<std::string> paths = Files::List(Folders::Data()).value_or(std::vector<std::string>());
    // The stem lacks the extension, hence the rule against dots: "store.dat" has the stem "store",
    // which doesn't contain "store.dat".
    std::erase_if(paths, [this](const std::string& path) { return !Paths::Stem(path).contains(m_outputFileName); });
    return paths;
}

}
