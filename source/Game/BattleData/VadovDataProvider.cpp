/*
 * Puts together the four providers of battle data and gives each the version of the content it
 * reads. The versions are taken once, in the constructor, so a provider made before an update
 * keeps its old ones.
 */
#include "source/Game/BattleData/VadovDataProvider.h"

#include "source/Common/Content/OnlineBundleContentManager.h"
#include "source/Common/Content/QuibStaticContentManager.h"
#include "source/Game/BattleData/GlobalVadovDataProvider.h"
#include "source/Game/BattleData/VadovAiBehaviourDataProvider.h"
#include "source/Game/BattleData/VadovCharacterDataProvider.h"
#include "source/Game/BattleData/VadovSkillDataProvider.h"

namespace Quib {

template <class Manager>
static std::string VersionOf(const Engine::Ref<Manager>& manager) {
  // Without a manager the version is empty, and construction goes on.
  return manager ? manager->Version() : "";
}

VadovDataProvider::VadovDataProvider() {
  const QuibStaticContentManager& content = QuibStaticContentManager::Instance();
  // Characters, global variables and AI behaviours share the stats version; only the skills have
  // their own.
  std::string skills = VersionOf(content.GetSkillManager()), stats = VersionOf(content.GetStatsManager());
  _characterDataProvider = std::make_shared<VadovCharacterDataProvider>(stats);
  _globalDataProvider = std::make_shared<GlobalVadovDataProvider>(stats);
  _aiBehaviorProvider = std::make_shared<VadovAiBehaviourDataProvider>(stats);
  _skillDataProvider = std::make_shared<VadovSkillDataProvider>(skills);
}

}  // namespace Quib
