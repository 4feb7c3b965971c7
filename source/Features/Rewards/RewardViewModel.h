#pragma once

#include <optional>

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Features/Rewards/BaseRewardAmountViewModel.h"
#include "source/Features/Rewards/GadgetLook.h"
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
  // A feature's own record, in a .cpp of the feature; what reads it has no captures:
  //   static const RewardViewModel::Kind<GiftGrabDrop> _gift(
  //       [](const GiftGrabDrop& gift) { return ShownReward::Of(gift.DropItem); });
  template <class Record>
  struct Kind {
    template <class Read>
    explicit Kind(Read) {
      AddKind([](const Engine::Any& data) -> std::optional<ShownReward> {
        if constexpr (std::invocable<Read, std::shared_ptr<Record>>) {
          if (auto record = data.TryShare<Record>()) return Read()(record);
        } else {
          if (Record* record = data.As<Record>()) return Read()(*record);
        }
        return std::nullopt;
      });
    }
  };
  struct Stock {  // what the player has of it
    int32_t Amount = 0;
    std::optional<int32_t> Needed = {};  // for a character's next step; below 0: there is none
    bool operator==(const Stock&) const = default;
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
  void HandleDestruction() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnRewardClick();                                          // opens the popup that explains it
  void OnTooltipClick(Engine::Ref<Engine::UiRect> clickedRect);  // a tooltip, or a gadget's popup

 protected:
  const std::optional<ShownReward>& Shown() const { return _reward; }  // none: empty

 private:
  static void AddKind(std::optional<ShownReward> (*read)(const Engine::Any& data));
  static std::optional<ShownReward> Read(const Engine::Any& data);

  void TakeReward();
  void Show();
  void Draw(const ShownReward& reward);
  void DrawCharacter(const ShownReward& reward);
  void DrawGadget(const ShownReward& reward);
  void DrawIcon(const std::string& assetId);  // "": it has none of its own
  void HandleGadgetLook();
  Engine::Routine SetupAmount();
  void HandleNewItems();
  void HandleReveal();
  void Clean();
  void ShowGadgetRewardInfoPopup() const;
  const char* PopupState() const;

  EDisplayLayer _displayLayer = EDisplayLayer::LAYER_ONE;  // over which the popup opens
  Engine::Ref<Engine::Animator> _animator;                 // none: that of the cell
  Engine::Any _data;
  std::optional<ShownReward> _reward;  // what _data is
  bool _isDrawn = false;               // the bindings tell of it
  std::optional<Stock> _stock;         // as OwnedAmount tells it
  GadgetLook _gadgetLook;
  NewestAnswer _icon;
  AssetHandleRef _iconHandle;
  DESCRIBED(RewardViewModel)
};

}  // namespace Quib
