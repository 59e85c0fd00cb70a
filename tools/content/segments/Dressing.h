#pragma once
#include "content/segments/Piece.h"

namespace content {

// Makes the objects for the key `dressing:` of the job's source. Each has a baked spline or ribbon along the piece's
// course, and a component that places props on it. `parent` is the path of the object that will hold them.
std::vector<Authored> MakeDressing(Job& job, const Piece& piece, std::string_view parent);

}
