#include "support/TemporaryFolder.h"
#include "engine/io/Files.h"
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

TemporaryFolder::TemporaryFolder() : m_path(std::filesystem::temp_directory_path() / "zolt-vrisk-XXXXXX") {
    if (!mkdtemp(m_path.data())) throw std::runtime_error("cannot make the folder " + m_path);
}

TemporaryFolder::~TemporaryFolder() {
    (void)engine::Files::DeleteFolder(m_path); // first waits for files that are still being written there
}
