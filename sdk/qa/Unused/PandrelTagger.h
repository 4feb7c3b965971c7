#pragma once

#include "engine/scene/Component.h"

namespace Kestrix::Pandrel {

// Marks an object for the tool; this tool makes nothing of it.
struct PandrelTagger : Engine::Component {
  DESCRIBED(PandrelTagger)
};

}  // namespace Kestrix::Pandrel
