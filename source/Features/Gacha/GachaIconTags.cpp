#include "source/Features/Gacha/GachaIconTags.h"

#include <algorithm>

namespace Quib {

DESCRIBE(GachaIconTag, void, Tag, IconPath);
DESCRIBE(GachaIconTags, Engine::DataAsset, _iconTags, _defaultIconPath);

const std::string& GachaIconTags::GetPathFromGachaTag(std::string_view tag) const {
  const auto found = std::ranges::find(_iconTags, tag, &GachaIconTag::Tag);
  return found == _iconTags.end() ? _defaultIconPath : found->IconPath;
}

}  // namespace Quib
