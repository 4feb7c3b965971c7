#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"

namespace Quib {

class CharacterDataInfo;
class GIPotion;
struct CollectionSelectedCharacterChanged;
struct InventoryItemsMessage;

// The character on the screen. During an upgrade's animation Shown() still returns the progress before it, and
// afterwards the new one. The parts of the screen draw the character at OnChanged, with the progress from Shown().
//   _stage = Owner().FindAbove<CharacterStage>();  // in HandleCreation
class CharacterStage : public ViewModel {
 public:
  using Potions = std::vector<std::shared_ptr<GIPotion>>;

  PropertyBinding<bool> IsPlaying;  // an upgrade is running, and no other can begin
  Engine::Event<> OnChanged;        // the character or the means for an upgrade; never during one

  const std::shared_ptr<CharacterDataInfo>& Character() const { return _character; }  // null: none is selected
  const CharacterProgress& Shown() const { return _shown; }

  // ---- Upgrades. If a currency is missing, a screen shows where to get it

  // `done` gets whether the server has accepted. If no request is sent, `done` is released without a call.
  void LevelUp(const Potions& potions, Engine::Callback<void(bool isDone)> done);
  void RankUp();
  void Promote();
  [[nodiscard]] SharedGuard Hold();  // Shown() doesn't change until the result is released

  void HandleCreation() override;
  // A CharacterDataInfo, or the character's id, its name or the player's item.
  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnHide() override;
  void HandleLateFrame() override;

 private:
  void HandleItems(const InventoryItemsMessage&) { _isOutdated = true; }
  void HandleSelection(const CollectionSelectedCharacterChanged&);
  void Refresh();
  Engine::Routine PlayLevelUp(SharedGuard held, int32_t before, int32_t after);
  Engine::Routine PlayRankUp();
  Engine::Routine PlayPromotion();

  std::shared_ptr<CharacterDataInfo> _character;
  CharacterProgress _shown;
  std::weak_ptr<void> _held;
  SharedGuard _topBar;
  bool _isOutdated = false;
  DESCRIBED(CharacterStage)
};

}  // namespace Quib
