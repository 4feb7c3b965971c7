#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Game/Catalogue/Models/GIGacha.h"

namespace Quib {

class GachaIconTags;
class GachaRotationSystem;
class GachaSetupLoader;
class GameItemFacade;
class GIItemDropEntity;
class GIRecipeOpenGacha;
class IGacha;
class InventoryFacade;
class PlayerItem;
class PrioritizedModelReference;
class StoreLinkFacade;
struct GachaDrop;
struct GachaImpl;
struct GachaResultsMessage;
struct InventoryItemsMessage;
struct TutorialFinishedMessage;
struct WedgeDropFeedbackConfig;

// The gacha wheels for the game's screens: the selected wheel, its spins, and the prizes that still have to be shown.
class GachaFacade : public Engine::Object {
 public:
  NESTED_ENUM(ESpinStatus, Spinning = 0, SpinFail = 1, Ready = 2, Skip = 3)
  using Gacha = std::shared_ptr<GIGacha>;
  using Recipe = std::shared_ptr<GIRecipeOpenGacha>;
  using Drop = std::shared_ptr<GachaDrop>;

  GachaFacade();
  ~GachaFacade() override;

  Engine::Event<>& OnGachaRotated();
  Engine::Event<> OnIconTagConfigUpdated;
  Engine::Event<const std::string& /*tag*/> OnGachaChanged;

  // ---- The wheels. Several may share a tag and replace each other in turn. Null: there is none

  std::vector<Gacha> Gachas() const;
  const Gacha& CurrentGacha() const { return _currentGacha; }
  const std::string& CurrentGachaTag() const { return _currentGachaTag; }
  void SelectGacha(std::string tag);
  Gacha GetGachaByTag(const std::string& tag) const;
  // Returns the wheel that will replace the current one of that tag. An empty tag stands for the selected wheel's.
  Gacha GetNextGacha(const std::string& tag) const;
  std::string GetGachaTagByGachaId(const std::string& gachaId) const;
  std::vector<std::shared_ptr<PrioritizedModelReference>> GetGachaReferences() const;
  std::shared_ptr<GachaImpl> GetGachaImplByTag(const std::string& tag) const;
  const GachaSetupLoader& GetGachaSetupsProvider() const { return *_setups; }
  std::string GetIconPathFromTag(const std::string& tag) const;
  bool CurrentGachaHasRotation() const;
  int64_t NextRotationTime() const;        // the server's, in milliseconds; 0: never
  int64_t TimeLeftToNextRotation() const;  // milliseconds
  void StartGachaRotationTimer();
  void StopGachaRotationTimer();

  // ---- The price of a spin

  // A wheel without buttons of its own gets one for a single spin.
  std::vector<MultiSpinButton> GetButtons(const GIGacha& gacha) const;
  Recipe GetRecipeWithId(const std::string& recipeId) const;
  Recipe GetRecipeForMultispinButton(const MultiSpinButton& button) const { return GetRecipeWithId(button.RecipeId); }
  Recipe GetCurrentGachaRecipe() const;
  // The player's tickets for that wheel; null if there are none.
  std::shared_ptr<PlayerItem> GetTickets(const GIGacha& gacha) const;
  std::shared_ptr<GIModel> GetCostResourceForRecipe(const GIRecipeOpenGacha& recipe) const;
  // Returns whether the player has enough of it. If not, shows where to get more.
  bool CheckIfHasCostResource(const GIRecipeOpenGacha& recipe);
  [[nodiscard]] SharedGuard HoldTopBar() const;  // while it is held, the top bar shows the price of the current wheel

  // ---- Spinning. The first two return whether a request was sent

  bool OpenGacha(const MultiSpinButton& button);
  bool OpenAdsGacha(const std::map<std::string, std::string>& adParameters, const MultiSpinButton& button);
  bool CanSpin(const Recipe& recipe) const;
  bool CanChangeGachaSelection() const;
  // While the returned lock is held, the wheel can't be spun or changed, because it turns or is being replaced.
  [[nodiscard]] SharedGuard LockGacha();
  virtual bool GachaLocked() const { return !_lock.expired(); }

  // ---- The prizes of a spin

  bool HasDrop() const { return !_isWaitingForDrop; }  // false: still waiting for the server's response
  const std::shared_ptr<GachaResultsMessage>& LatestGachaResult() const { return _latestResult; }
  const std::deque<Drop>& PendingDropFeedbacks() const { return _pendingDrops; }
  // The first prize that still has to be shown, without removing it. Null: there is none.
  virtual Drop GetNextPendingDropFeedback() const { return _pendingDrops.empty() ? nullptr : _pendingDrops.front(); }
  void RemoveNextPendingDropFeedback();
  void SkipPendingDropFeedbacks() { _pendingDrops.clear(); }
  Engine::Ref<WedgeDropFeedbackConfig> GetDropFeedbackConfig(const GachaDrop& drop) const;
  void ShowDropSummary();

 protected:
  explicit GachaFacade(std::nullptr_t);  // without services, for test doubles

 private:
  void SelectFirstGacha();
  void HandleTutorial(const TutorialFinishedMessage& message);
  void HandleItems(const InventoryItemsMessage& message);
  void BeginSpin(const MultiSpinButton& button, Gacha gacha, Recipe recipe);
  void ApplyResults(const GachaResultsMessage& message);
  std::string ApplyDrops(const GachaResultsMessage& message);
  void HandleAdFailure(const std::vector<std::shared_ptr<GIItemDropEntity>>& given);

  Gacha _currentGacha;
  std::string _currentGachaTag;
  std::weak_ptr<void> _lock;
  bool _isWaitingForDrop = false;

  // ---- The current spin, or the last one
  Gacha _spunGacha;
  Recipe _lastRecipe;
  int32_t _lastAmountOfSpins = 0;
  std::deque<Drop> _pendingDrops;
  std::shared_ptr<GachaResultsMessage> _latestResult;  // null: none yet

  Engine::Ref<GachaIconTags> _iconTags;  // none until the tags are loaded
  AssetHandleRef _iconTagsHandle;

  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<StoreLinkFacade> _storeLinkFacade;
  Engine::Ref<IGacha> _gachaService;
  Engine::Owned<GachaSetupLoader> _setups;
  Engine::Owned<GachaRotationSystem> _rotation;
};

}  // namespace Quib
