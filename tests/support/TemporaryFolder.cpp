#include "support/TemporaryFolder.h"
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

TemporaryFolder::TemporaryFolder() : m_path(std::filesystem::temp_directory_path() / "zolt-vrisk-XXXXXX") {
    if (!mkdtemp(m_path.data())) throw std::runtime_error("cannot make the folder " + m_path);
}

TemporaryFolder::~TemporaryFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(m_path, ignored);
}
