#pragma once
#include "content/Recipe.h"
#include <mutex>
#include <set>

namespace content {

// Keeps what slow recipes have made, in a folder with one file for each job. For any thread.
class RecipeCache {
public:
    RecipeCache(const ContentFolder& content, std::string folder) : m_content(content), m_folder(std::move(folder)) {}

    // Runs the recipe, unless it has been run on these very inputs before.
    void Run(const Recipe& recipe, Job& job);
    // Deletes what no job of this build has asked for.
    void DropUnused() const;

private:
    std::string FileOf(const Recipe& recipe, const Job& job);
    bool Restore(const std::string& file, Job& job) const;

    const ContentFolder& m_content;
    const std::string m_folder;
    std::mutex m_mutex;
    std::set<std::string> m_used;
};

}
