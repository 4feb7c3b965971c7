#pragma once

#include "source/Common/Util/ObjectPool.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

class GachaPrizeItemGenericListViewModel;
class GIModel;
class UIRewardFollowReference;
struct CharacterRewardDropMessage;
struct OnGachaDropSpinEnd;
struct SkipRewardAnimationMessage;
struct UIDropMessage;
struct UIPrizeRewardsDropMessage;

// Shows each prize of a wheel for a while, then lets the next one come. Rewards that don't come from the wheel fly from
// here to the top bar.
class GachaPrizeGenericListViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> ShowsPrize;
  PropertyBinding<bool> SkipIntro;  // the next prize appears without its animation
  PropertyBinding<std::string> TextAmount, ItemName;
  PropertyBinding<int32_t> ItemAmount;
  PropertyBinding<int32_t> ComboAmountIndex;  // a UIRewardType
  PropertyBinding<bool> ShowInfo;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleLateFrame() override;

 private:
  using View = Engine::Ref<Engine::SceneObject>;
  using Drop = std::shared_ptr<GIItemDropEntity>;
  using Icon = Engine::Ref<GachaPrizeItemGenericListViewModel>;
  using IconPool = std::shared_ptr<ObjectPool<Icon>>;

  void HandlePrize(const OnGachaDropSpinEnd& message);
  void HandleSkip(const SkipRewardAnimationMessage& message);
  void HandleReward(const UIPrizeRewardsDropMessage& message);
  void HandleDrops(const UIDropMessage& message);
  void HandleCharacterDrops(const CharacterRewardDropMessage& message);

  void ShowReward(const Drop& reward);
  View ViewFor(GameItemType type) const;  // none: the type has no view of its own
  void ShowTexts(const GIModel& item, int32_t amount, bool showsInfo);
  void Present(const View& view, const Drop& drop);
  Engine::Routine Leave(float seconds);
  void RemovePrize();
  void EndPrize();
  Engine::Routine SkipNextIntro();

  IconPool MakePool(const View& iconTemplate, int32_t count);
  void SendIcon(const GIItemDropEntity& reward);

  View _itemTemplate, _rareItemTemplate;
  int32_t _poolSize = 10, _rarePoolSize = 10;
  View _genericPrizeCharacter, _genericPrizeMaterial, _genericPrizeGadget, _genericPrizeAmount;
  Engine::Ref<UIRewardFollowReference> _amountStartFollow;
  bool TurnOffOnTime = true;  // false: a prize stays until the player skips it
  float DisableDelayItem = 2.5f, DisableDelayCharacter = 6.5f;

  View _prize;  // none: no prize is shown
  Engine::RoutineHandle _leaving, _skipping;
  IconPool _icons, _rareIcons;
  std::vector<std::pair<Icon, IconPool>> _flying;
  DESCRIBED(GachaPrizeGenericListViewModel)
};

}  // namespace Quib
