#pragma once
#include "content/Recipe.h"
#include <mutex>
#include <set>

namespace content {

// Keeps the results of slow recipes in a folder, with one file for each job.
class RecipeCache {
public:
    RecipeCache(const ContentFolder& content, std::string folder) : m_content(content), m_folder(std::move(folder)) {}

    // Runs the recipe, or restores its result if nothing has changed since it last ran. Can be called on any thread.
    void Run(const Recipe& recipe, Job& job);
    // Deletes all results that no job of this build has used.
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
