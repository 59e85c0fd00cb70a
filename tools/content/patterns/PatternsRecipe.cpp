// The recipe `patterns:` reads text files that show where hazards and enemies stand on the track. It makes a
// GameplayTemplate from each pattern in these files, and a GameplayTemplateDatabase that lists all of them.
#include "content/patterns/TemplatePreparation.h"
#include "content/patterns/TemplateRules.h"

namespace content {

namespace {

// Leaves out all fields that have their default value, because most cells are empty.
Authored ToAuthored(const GameplayTemplate::Entity& entity) {
    Authored fields = Authored::Map({Field("type", ToText(entity.type))});
    if (entity.direction != EnemyDirection::Stationary)
        fields.items.push_back(Field("direction", ToText(entity.direction)));
    if (entity.isPossiblyMultiLane) fields.items.push_back(Field("isPossiblyMultiLane", true));
    return fields;
}

Authored ToAuthored(const GameplayTemplate::Cell& cell) {
    Authored fields = Authored::Map({});
    if (cell.low.IsValid()) fields.items.push_back(Field("low", ToAuthored(cell.low)));
    if (cell.high.IsValid()) fields.items.push_back(Field("high", ToAuthored(cell.high)));
    if (cell.isGapEnd) fields.items.push_back(Field("isGapEnd", true));
    return fields;
}

Authored ToAuthored(const GameplayTemplate::Row& row) {
    Authored cells = Authored::List({}, "cells");
    for (const GameplayTemplate::Cell& cell : row.cells) cells.items.push_back(ToAuthored(cell));
    return Authored::Map({std::move(cells), Field("gapRowType", ToText(row.gapRowType))});
}

Authored ToAuthored(const TemplateMap& map) {
    Authored rows = Authored::List({}, "m_rows"), groups = Authored::List({}, "m_groupIDs");
    for (const GameplayTemplate::Row& row : PrepareRows(map.rows)) rows.items.push_back(ToAuthored(row));
    for (const GameplayTemplate::Group group : map.groups) groups.items.push_back(Authored::Text(ToText(group)));
    return Authored::Map({Field("m_minimumDifficultyInc", map.easiest),
                          Field("m_maximumDifficultyExc", map.hardest + 1), Field("m_length", map.rows.size()),
                          std::move(rows), std::move(groups)});
}

TemplateMap::Legend ReadLegend(const Authored& source, Job& job) {
    TemplateMap::Legend legend;
    for (const Authored& entry : source.items) {
        if (entry.name.size() == 1) job.Load(legend[entry.name[0]], entry);
        else job.Mistake(entry, "a sign is one character");
    }
    return legend;
}

// Puts the mirrored twins after all other maps. The game takes the next map in the list instead of using the same one
// twice, and the twin would look almost the same.
std::vector<TemplateMap> ReadMaps(const Authored& files, const TemplateMap::Legend& legend, Job& job) {
    const std::string folder = job.Path().substr(0, job.Path().rfind('/') + 1);
    std::vector<TemplateMap> maps, twins;
    for (const Authored& file : files.items) {
        const std::string text = job.ReadFile(file.text, &file).value_or("");
        for (const TemplateMap& map : TemplateMap::Read(text, folder + file.text, legend, job)) {
            TemplateRules::Validate(map, job);
            maps.push_back(map);
            if (map.hasTwin) twins.push_back(map.Mirrored());
        }
    }
    maps.insert(maps.end(), twins.begin(), twins.end());
    return maps;
}

void MakePatterns(Job& job) {
    const Authored *legend = job.Source().Find("legend"), *files = job.Source().Find("maps");
    if (!legend || !files || job.Source().items.size() != 2)
        return job.Mistake(job.Source(), "patterns have the two keys \"legend\" and \"maps\"");

    const std::vector<TemplateMap> maps = ReadMaps(*files, ReadLegend(*legend, job), job);
    TemplateRules::ValidateTogether(maps, job.Source(), job);

    Authored templates = Authored::List({}, "m_templates");
    for (const TemplateMap& map : maps) {
        job.AddPart(job.Name(), map.name, "GameplayTemplate", ToAuthored(map));
        templates.items.push_back(Authored::Text(job.Name() + "/" + map.name));
    }
    const Authored database = Authored::Map({Authored::Map({std::move(templates)}, "GameplayTemplateDatabase")});
    job.AddTemplate(job.Name(), Authored::Map({Authored::List({database}, "components")}));
}

const Recipe patterns("patterns", &MakePatterns);

}

}
