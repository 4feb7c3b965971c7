#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

struct GachaIconTag {
  std::string Tag, IconPath;
  RECORD(GachaIconTag)
};

// The paths of the wheels' icons, by tag.
class GachaIconTags : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "data/GachaIconTags";
  const std::string& GetPathFromGachaTag(std::string_view tag) const;

 private:
  std::vector<GachaIconTag> _iconTags;
  std::string _defaultIconPath;
  DESCRIBED(GachaIconTags)
};

}  // namespace Quib
