#pragma once

#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

ENUM(ESkillIconSetupType, None, HudButtons, Stats)

struct IconSetupData {
  std::string Name;
  Engine::Color BgColor;
  RECORD(IconSetupData)
};

// The colours behind the icons of skills and stats.
class SkillIconSetup : public Engine::DataAsset {
 public:
  static Engine::Ref<SkillIconSetup> GetSkillIconSetup(ESkillIconSetupType type);  // none for None

  const IconSetupData& DefaultSetup() const { return _defaultSetup; }
  const IconSetupData& GetIconSetup(const std::string& iconName) const;  // an unknown icon has the default one

 private:
  IconSetupData _defaultSetup;
  std::vector<IconSetupData> _icons;
  DESCRIBED(SkillIconSetup)
};

}  // namespace Quib
