#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"
#include "engine/core/Type.h"

namespace Quib {

struct GachaDrop;
struct GachaImpl;
struct GachaResultsMessage;
struct MultiSpinButton;
struct WedgeDropFeedbackConfig;
class GIGacha;
class GIModel;
class GIRecipeOpenGacha;
class PrioritizedModelReference;

// The game's side of the gacha wheels.
class GachaFacade : public Engine::Object {
 public:
  NESTED_ENUM(ESpinStatus, Spinning = 0, SpinFail = 1, Ready = 2, Skip = 3)
  using Gacha = std::shared_ptr<GIGacha>;
  using Recipe = std::shared_ptr<GIRecipeOpenGacha>;
  using Drop = std::shared_ptr<GachaDrop>;

  Engine::Event<> OnGachaRotated, OnIconTagConfigUpdated;
  Engine::Event<const std::string& /*tag*/> OnGachaChanged;

  // ---- The wheels. Each stands under a tag, at which several may take turns. Null: there is none
  std::vector<Gacha> Gachas() const { Engine::NotBuilt("GachaFacade::Gachas"); }
  Gacha CurrentGacha() const { Engine::NotBuilt("GachaFacade::CurrentGacha"); }
  std::string CurrentGachaTag() const { Engine::NotBuilt("GachaFacade::CurrentGachaTag"); }
  void SelectGacha(const std::string& /*tag*/) { Engine::NotBuilt("GachaFacade::SelectGacha"); }
  Gacha GetGachaByTag(const std::string& /*tag*/) const { Engine::NotBuilt("GachaFacade::GetGachaByTag"); }
  Gacha GetNextGacha(const std::string& /*tag*/) const {  // "": of the current one
    Engine::NotBuilt("GachaFacade::GetNextGacha");
  }
  std::string GetGachaTagByGachaId(const std::string& /*gachaId*/) const {
    Engine::NotBuilt("GachaFacade::GetGachaTagByGachaId");
  }
  std::vector<std::shared_ptr<PrioritizedModelReference>> GetGachaReferences() const {
    Engine::NotBuilt("GachaFacade::GetGachaReferences");
  }
  std::shared_ptr<GachaImpl> GetGachaImplByTag(const std::string& /*tag*/) const {
    Engine::NotBuilt("GachaFacade::GetGachaImplByTag");
  }
  std::string GetIconPathFromTag(const std::string& /*tag*/) const {
    Engine::NotBuilt("GachaFacade::GetIconPathFromTag");
  }
  bool CurrentGachaHasRotation() const { Engine::NotBuilt("GachaFacade::CurrentGachaHasRotation"); }
  int64_t TimeLeftToNextRotation() const {  // milliseconds
    Engine::NotBuilt("GachaFacade::TimeLeftToNextRotation");
  }
  void StartGachaRotationTimer() { Engine::NotBuilt("GachaFacade::StartGachaRotationTimer"); }
  void StopGachaRotationTimer() { Engine::NotBuilt("GachaFacade::StopGachaRotationTimer"); }

  // ---- Spinning
  bool OpenGacha(const MultiSpinButton& /*button*/) { Engine::NotBuilt("GachaFacade::OpenGacha"); }
  bool OpenAdsGacha(const std::map<std::string, std::string>& /*adParameters*/, const MultiSpinButton& /*button*/) {
    Engine::NotBuilt("GachaFacade::OpenAdsGacha");
  }
  Recipe GetRecipeWithId(const std::string& /*recipeId*/) { Engine::NotBuilt("GachaFacade::GetRecipeWithId"); }
  Recipe GetCurrentGachaRecipe() { Engine::NotBuilt("GachaFacade::GetCurrentGachaRecipe"); }
  std::shared_ptr<GIModel> GetCostResourceForRecipe(const GIRecipeOpenGacha& /*recipe*/) const {
    Engine::NotBuilt("GachaFacade::GetCostResourceForRecipe");
  }
  int32_t GetTickets(const GIGacha& /*gacha*/) { Engine::NotBuilt("GachaFacade::GetTickets"); }
  bool CheckIfHasCostResource(const MultiSpinButton& /*button*/, const Recipe& /*recipe*/) {
    Engine::NotBuilt("GachaFacade::CheckIfHasCostResource");
  }
  bool CanSpin(const Recipe& /*recipe*/) const { Engine::NotBuilt("GachaFacade::CanSpin"); }
  bool CanChangeGachaSelection() const { Engine::NotBuilt("GachaFacade::CanChangeGachaSelection"); }
  virtual bool GachaLocked() const {  // a spin is under way
    Engine::NotBuilt("GachaFacade::GachaLocked");
  }
  void LockGacha() { Engine::NotBuilt("GachaFacade::LockGacha"); }
  void UnlockGacha() { Engine::NotBuilt("GachaFacade::UnlockGacha"); }

  // ---- What a spin has brought
  bool HasDrop() const {  // no answer is awaited
    Engine::NotBuilt("GachaFacade::HasDrop");
  }
  std::shared_ptr<GachaResultsMessage> LatestGachaResult() const { Engine::NotBuilt("GachaFacade::LatestGachaResult"); }
  const std::deque<Drop>& PendingDropFeedbacks() const { Engine::NotBuilt("GachaFacade::PendingDropFeedbacks"); }
  // The first of the drops that wait for their reveal, which stays there; none: null.
  virtual Drop GetNextPendingDropFeedback() const { Engine::NotBuilt("GachaFacade::GetNextPendingDropFeedback"); }
  void RemoveNextPendingDropFeedback() { Engine::NotBuilt("GachaFacade::RemoveNextPendingDropFeedback"); }
  Engine::Ref<WedgeDropFeedbackConfig> GetDropFeedbackConfig(const GachaDrop& /*drop*/) const {
    Engine::NotBuilt("GachaFacade::GetDropFeedbackConfig");
  }
  void ShowDropSummary() { Engine::NotBuilt("GachaFacade::ShowDropSummary"); }
  void UpdateTopBarForGacha() { Engine::NotBuilt("GachaFacade::UpdateTopBarForGacha"); }
};

}  // namespace Quib
