#pragma once

#include <optional>

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Features/Rewards/BaseRewardAmountViewModel.h"
#include "source/Features/Rewards/ShownReward.h"

namespace Engine {
struct Animator;
struct Sprite;
struct Texture;
struct UiRect;
}  // namespace Engine

namespace Quib {

class GICharacter;

// The cell of one reward, wherever the game lists some: what it is, how many, how many the player has. A tap explains
// it. SetData takes any record that has a Kind; an equal reward isn't drawn anew.
class RewardViewModel : public BaseRewardAmountViewModel {
 public:
  // A feature's own record, in a .cpp of the feature:
  //   static const RewardViewModel::Kind<GiftGrabDrop> _gift(
  //       [](const GiftGrabDrop& gift) { return ShownReward::Of(*gift.DropItem); });
  template <class Record>
  struct Kind {
    template <class Read>
    explicit Kind(Read) {  // without captures
      AddKind([](const Engine::Any& data) -> std::optional<ShownReward> {
        Record* record = data.As<Record>();
        return record ? std::optional<ShownReward>(Read()(*record)) : std::nullopt;
      });
    }
  };
  NESTED_ENUM(EDisplayLayer, LAYER_ONE = 1, LAYER_TWO = 2)

  PropertyBinding<std::string> GameItemName;  // the key of a text, or a finished one
  PropertyBinding<std::string> OwnedAmount;
  PropertyBinding<bool> IsEmpty, IsSpecialDrop, IsChance, StashReward;
  PropertyBinding<bool> HighlightMaterial;  // the player is looking for it
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<bool> IsCharacter, IsCrate, IsCrateOrCharacter, ShowXpIcon, IsGadget;  // what it is

  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // whose pieces or promotion
  PropertyBinding<Quib::Indexed2DValue> TazoIndex;
  PropertyBinding<bool> IsCharacterUnlocked, ShowConvertsToAtoms;
  PropertyBinding<bool> IsGroupPromotion, IsCharacterPromotion;
  PropertyBinding<int32_t> PromotionLevel;

  PropertyBinding<std::string> GadgetLevel, GadgetSetIconPath;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;

  PropertyBinding<Engine::Ref<Engine::Sprite>> Icon;  // of experience and groups
  PropertyBinding<Engine::Ref<Engine::Texture>> RawTexture;
  PropertyBinding<bool> EnableRawImage;

  PropertyBinding<bool> HideAnimationBinding, RevealAnimationBinding, SkipAnimationBinding;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnRewardClick();                                          // opens the popup that explains it
  void OnTooltipClick(Engine::Ref<Engine::UiRect> clickedRect);  // a tooltip, or a gadget's popup

 protected:
  const std::optional<ShownReward>& Shown() const { return _shown; }  // none: empty

 private:
  static void AddKind(std::optional<ShownReward> (*read)(const Engine::Any& data));

  EDisplayLayer _displayLayer = EDisplayLayer::LAYER_ONE;  // over which the popup opens
  Engine::Ref<Engine::Animator> _animator;                 // none: that of the cell
  std::optional<ShownReward> _shown;
  DESCRIBED(RewardViewModel)
};

}  // namespace Quib
