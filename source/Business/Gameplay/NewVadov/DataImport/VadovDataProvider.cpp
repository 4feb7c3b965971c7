#include "source/Business/Gameplay/NewVadov/DataImport/VadovDataProvider.h"

#include "source/Common/FileManagement/OnlineBundleContentManager.h"
#include "source/Common/FileManagement/QuibStaticContentManager.h"
#include "source/Core/QuibPlatform/Provider/GlobalVadovDataProvider.h"
#include "source/Core/QuibPlatform/Provider/VadovAiBehaviourDataProvider.h"
#include "source/Core/QuibPlatform/Provider/VadovCharacterDataProvider.h"
#include "source/Core/QuibPlatform/Provider/VadovSkillDataProvider.h"

namespace Quib {

template <class Manager>
static std::string VersionOf(const Engine::Ref<Manager>& manager) {
  return manager ? manager->Version() : "";
}

VadovDataProvider::VadovDataProvider() {
  const QuibStaticContentManager& content = QuibStaticContentManager::Instance();
  std::string skills = VersionOf(content.GetSkillManager()), stats = VersionOf(content.GetStatsManager());
  _characterDataProvider = std::make_shared<VadovCharacterDataProvider>(stats);
  _globalDataProvider = std::make_shared<GlobalVadovDataProvider>(stats);
  _aiBehaviorProvider = std::make_shared<VadovAiBehaviourDataProvider>(stats);
  _skillDataProvider = std::make_shared<VadovSkillDataProvider>(skills);
}

}  // namespace Quib
