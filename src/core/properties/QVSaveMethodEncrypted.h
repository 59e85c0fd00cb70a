#pragma once
#include "core/properties/IQVSaveMethod.h"
#include "engine/base/Result.h"

namespace Quovell {

// Stores the property store's files in the data folder. A file contains a 32-bit length, and then as many bytes of text
// that is encrypted with AES.
class QVSaveMethodEncrypted final : public IQVSaveMethod {
public:
    // The key needs at least 10 bytes. `outputFileName` must not contain a dot. No other file name in the data folder
    // may contain `outputFileName`, because WipeAllSaveFiles deletes all such files.
    QVSaveMethodEncrypted(std::string_view key, std::string outputFileName);

    std::optional<std::int64_t> TryGetSaveVersion(std::string_view identifier) const override;
    std::vector<std::string> GetAllSaveIdentifiers() const override;
    bool SaveData(FileType type, std::string_view content, std::string_view identifier) override;
    bool BackupData(std::string_view identifier) override;
    void WipeSaveFile(std::string_view identifier) override;
    void WipeAllSaveFiles() override;
    std::optional<std::string> LoadData(FileType type, std::string_view identifier) const override;

private:
    // Returns nothing if the identifier would lead to a file outside the data folder.
    std::optional<std::string> GetFilePath(FileType type, std::string_view identifier) const;
    std::string GetSaveIdentifierFromFileName(std::string_view fileName) const;
    std::vector<std::string> OwnFiles() const;

    std::string m_outputFileName;
    std::string m_encryptionKey;
};

}
