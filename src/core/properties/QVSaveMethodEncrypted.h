#pragma once
#include "core/properties/IQVSaveMethod.h"
#include "engine/base/Result.h"

namespace Quovell {

// Keeps the property store's files in the data folder: a 32-bit length, then that many bytes of AES ciphertext.
class QVSaveMethodEncrypted final : public IQVSaveMethod {
public:
    // The key has at least 10 bytes. The file name has no point, and is part of no other name in the data folder:
    // every file whose name contains it counts as the store's.
    QVSaveMethodEncrypted(std::string_view key, std::string outputFileName);

    std::optional<std::int64_t> TryGetSaveVersion(std::string_view identifier) const override;
    std::vector<std::string> GetAllSaveIdentifiers() const override;
    bool SaveData(FileType type, std::string_view content, std::string_view identifier) override;
    bool BackupData(std::string_view identifier) override;
    void WipeSaveFile(std::string_view identifier) override;
    void WipeAllSaveFiles() override;
    std::optional<std::string> LoadData(FileType type, std::string_view identifier) const override;

private:
    // None for an identifier that would lead out of the data folder.
    std::optional<std::string> GetFilePath(FileType type, std::string_view identifier) const;
    std::string GetSaveIdentifierFromFileName(std::string_view fileName) const;
    std::vector<std::string> OwnFiles() const;

    std::string m_outputFileName;
    std::string m_encryptionKey;
};

}
