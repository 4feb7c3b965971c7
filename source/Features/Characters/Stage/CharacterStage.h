#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Attributes/GICharacterAttributeData.h"

namespace Quib {

class CharacterDataInfo;
class GIPotion;
struct CollectionSelectedCharacterChanged;
struct InventoryItemsMessage;

// The character on the screen. While an upgrade is played he is shown as he was, then as he is: the parts of the screen
// draw him at OnChanged, and ask Shown() how far he has come.
//   _stage = Owner().FindAbove<CharacterStage>();  // in HandleCreation
class CharacterStage : public ViewModel {
 public:
  using Potions = std::vector<std::shared_ptr<GIPotion>>;

  PropertyBinding<bool> IsPlaying;  // an upgrade: no other can begin
  Engine::Event<> OnChanged;        // he, or something that he needs for an upgrade; never while one is played

  const std::shared_ptr<CharacterDataInfo>& Character() const { return _character; }  // null: nobody is selected
  const CharacterProgress& Shown() const { return _shown; }

  // ---- Upgrades. What the player can't pay leads him to where he gets it

  // `done` hears whether the server has taken them. It is let go if nobody has asked the server.
  void LevelUp(const Potions& potions, Engine::Callback<void(bool isDone)> done);
  void RankUp();
  void Promote();
  [[nodiscard]] Held Hold();  // Shown() stands still until it is let go

  void HandleCreation() override;
  void SetData(
      const Engine::Any& whom) override;  // another screen names him: by his id, his name, or the player's item
  void ResetData(const Engine::Any& whom) override { SetData(whom); }
  void OnShow() override;
  void OnHide() override;
  void HandleLateFrame() override;

 private:
  void HandleItems(const InventoryItemsMessage&) { _isOutdated = true; }
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  void Refresh();
  Engine::Routine PlayLevelUp(Held held, int32_t before, int32_t after);
  Engine::Routine PlayRankUp();
  Engine::Routine PlayPromotion();

  std::shared_ptr<CharacterDataInfo> _character;
  CharacterProgress _shown;
  std::weak_ptr<void> _held;
  Held _topBar;
  bool _isOutdated = false;
  DESCRIBED(CharacterStage)
};

}  // namespace Quib
