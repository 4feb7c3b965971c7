#include "source/Features/BattleView/Stage/BattleDownloads.h"

#include "source/Battle/Model/VadovModel.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

Engine::Routine BattleDownloads::WaitForAll(const Battle::VadovModel* model) {
  const auto assets = The<AssetFacade>();
  assets->CheckAssetBundleForVadovBackground(model->RegionId);
  for (const Battle::VadovCharacter* character : model->AllCharacters) {
    assets->CheckAssetBundleForCharacter(character->GameItemId(), *model);
  }
  if (!TutorialStatus::IsOnRailsCompleted()) co_return;
  co_await Engine::Until(
      [] { return !AssetBundleManager::Instance().ContainsBlocker() || !ConnectionStatus::HasConnection(); });
}

}  // namespace Quib
