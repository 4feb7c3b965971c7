#pragma once

#include <optional>

#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Features/Rewards/GadgetLook.h"
#include "source/Features/Rewards/Screen/BaseRewardAmountViewModel.h"
#include "source/Features/Rewards/ShownReward.h"

namespace Engine {
struct Animator;
struct Sprite;
struct Texture;
struct UiRect;
}  // namespace Engine

namespace Quib {

class GICharacter;

// The cell of one reward, wherever the game lists rewards: what it is, how many, and how many the player has. A tap
// explains it. SetData takes any record that has a Kind; for an equal reward the cell isn't drawn again.
class RewardViewModel : public BaseRewardAmountViewModel {
 public:
  // A feature adds its own record in a .cpp; the function that reads the record must not capture anything:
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
  struct Stock {  // how many the player has
    int32_t Amount = 0;
    std::optional<int32_t> Needed = {};  // how many a character's next step needs; below 0: there is no next step
    bool operator==(const Stock&) const = default;
  };
  NESTED_ENUM(EDisplayLayer, LAYER_ONE = 1, LAYER_TWO = 2)

  PropertyBinding<std::string> GameItemName;  // the key of a text, or a finished one
  PropertyBinding<std::string> OwnedAmount;
  PropertyBinding<bool> IsEmpty, IsSpecialDrop, IsChance, StashReward;
  PropertyBinding<bool> IsUnknown;          // the catalogue lacks the item, as a newer server may give it
  PropertyBinding<bool> HighlightMaterial;  // the player is looking for this item
  PropertyBinding<std::shared_ptr<GIModel>> GameItem;
  PropertyBinding<bool> IsCharacter, IsCrate, IsCrateOrCharacter, ShowXpIcon, IsGadget;  // what it is

  PropertyBinding<std::shared_ptr<GICharacter>> CharacterGameItem;  // whose pieces or promotion
  PropertyBinding<Quib::Indexed2DValue> TazoIndex;
  PropertyBinding<bool> IsCharacterUnlocked, ShowConvertsToAtoms;
  PropertyBinding<bool> IsGroupPromotion, IsCharacterPromotion;
  PropertyBinding<int32_t> PromotionLevel;

  PropertyBinding<std::string> GadgetLevel;
  PropertyBinding<Engine::Ref<Engine::Sprite>> RarityFrame, PrimaryStatIcon;

  PropertyBinding<Engine::Ref<Engine::Sprite>> Icon;  // only for experience and groups
  PropertyBinding<Engine::Ref<Engine::Texture>> RawTexture;
  PropertyBinding<bool> EnableRawImage;

  PropertyBinding<bool> HideAnimationBinding, RevealAnimationBinding, SkipAnimationBinding;

  void Initialize() override;
  void HandleDestruction() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void OnRewardClick();                                          // opens the popup that explains the reward
  void OnTooltipClick(Engine::Ref<Engine::UiRect> clickedRect);  // opens a tooltip, or for a gadget a popup

 protected:
  const std::optional<ShownReward>& Shown() const { return _reward; }  // none: the cell is empty

 private:
  static void AddKind(std::optional<ShownReward> (*read)(const Engine::Any& data));
  static std::optional<ShownReward> Read(const Engine::Any& data);

  void ApplyReward();
  void Show();
  void Draw(const ShownReward& reward);
  void DrawCharacter(const ShownReward& reward);
  void DrawGadget(const ShownReward& reward);
  void DrawIcon(const std::string& assetId);  // "": the reward has no picture of its own
  void HandleGadgetLook();
  Engine::Routine SetupAmount();
  void HandleNewItems();
  void HandleReveal();
  void Clean();
  void ShowGadgetRewardInfoPopup() const;
  const char* PopupState() const;

  EDisplayLayer _displayLayer = EDisplayLayer::LAYER_ONE;  // the layer above which the popup opens
  Engine::Ref<Engine::Animator> _animator;                 // none: the animator of the cell's object is used
  Engine::Any _data;
  std::optional<ShownReward> _reward;  // the reward that _data describes
  bool _isDrawn = false;               // whether the bindings show the reward
  std::optional<Stock> _stock;         // what OwnedAmount shows
  GadgetLook _gadgetLook;
  LatestResponse _icon;
  AssetHandleRef _iconHandle;
  DESCRIBED(RewardViewModel)
};

}  // namespace Quib
