#include "source/Features/BattleView/Stage/BattleDownloads.h"

#include "source/Battle/Model/VadovModel.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Features/BattleView/Loading/BattleAssets.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

Engine::Routine BattleDownloads::WaitForAll(const Battle::VadovModel* model) {
  const auto assets = The<AssetFacade>();
  assets->CheckAssetBundleForVadovBackground(model->RegionId);
  for (const Battle::VadovCharacter* character : model->AllCharacters) {
    assets->CheckAssetBundleForCharacter(character->GameItemId(), *model);
  }
  if (!TutorialStatus::IsOnRailsCompleted()) co_return;
  int64_t received = -1;
  double lastAt = 0;
  co_await Engine::Until([&] {
    const int64_t now = AssetBundleQueueManager::Instance().ReceivedBytes();
    if (now > received) {
      received = now;
      lastAt = Engine::Time::UnscaledNow();
    }
    return !AssetBundleManager::Instance().ContainsBlocker() || !ConnectionStatus::HasConnection() ||
           Engine::Time::UnscaledNow() - lastAt >= BattleAssets::Patience;
  });
}

}  // namespace Quib
