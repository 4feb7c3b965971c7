#pragma once

#include "source/Battle/Model/CharacterStarsData.h"
#include "source/Common/Bindings/Indexed2DValue.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

namespace Battle {
struct ISkill;
class VadovCharacter;
}  // namespace Battle
class ArchetypeIconSetup;
class CharacterHealthBarSetup;
class GICharacter;
struct AttackerAvatarUpdateMessage;
struct DefenderAvatarUpdateMessage;
struct HideAvatarMessage;
struct ShowAvatarMessage;
struct StageChangeMessage;
struct UIAvatarInfo;

// The card of a fighter, shown while the player chooses an action.
class VadovAvatarViewModel : public ViewModel {
 public:
  PropertyBinding<std::shared_ptr<GICharacter>> CharacterIcon;
  PropertyBinding<Indexed2DValue> TazoIndex;  // the look of the portrait's disc, by rarity and evolution
  PropertyBinding<Battle::CharacterStarsData> Stars;
  PropertyBinding<std::string> Level, CharacterName;  // the name's key
  PropertyBinding<std::string> HealthText;
  PropertyBinding<Engine::Color> HealthColor;
  PropertyBinding<float> HealthFill;
  PropertyBinding<Engine::Vector3> SpeedScale;
  PropertyBinding<bool> ShowArchetypeIcon;
  PropertyBinding<std::string> ArchetypeIcon;
  PropertyBinding<bool> Show;
  // Skills that the fighter gets from gadget sets.
  PropertyBinding<std::vector<std::shared_ptr<const Battle::ISkill>>> GadgetTags;

  void HandleCreation() override;
  void OnShow() override;

 protected:
  virtual bool CanShow() const { return true; }
  virtual bool CanHide() const { return true; }
  void UpdateAvatar(const UIAvatarInfo& info);  // ignores the fighter that is already shown, until the card is hidden
  void ForceRedraw() { _uniqueId = ""; }

 private:
  void Appear(const ShowAvatarMessage&);
  void Disappear(const HideAvatarMessage&);
  void ShowHealth(const UIAvatarInfo& info);

  Engine::Ref<ArchetypeIconSetup> _archetypeIconSetup;
  Engine::Ref<CharacterHealthBarSetup> _hpSetup;
  std::string _uniqueId;  // the fighter on the card; empty: the next update always redraws it
  DESCRIBED(VadovAvatarViewModel)
};

// The fighter whose turn it is.
class VadovAttackerAvatarViewModel : public VadovAvatarViewModel {
 public:
  void HandleCreation() override;

 private:
  void Update(const AttackerAvatarUpdateMessage& message);
  DESCRIBED(VadovAttackerAvatarViewModel)
};

// The selected target. Has no card as long as a boss lives.
class VadovDefenderAvatarViewModel : public VadovAvatarViewModel {
 public:
  void HandleCreation() override;

 protected:
  bool CanShow() const override;
  virtual void Update(const DefenderAvatarUpdateMessage& message);
  DESCRIBED(VadovDefenderAvatarViewModel)
};

// The boss, whatever the selected target is. Hidden in close-ups.
class VadovBossAvatarViewModel : public VadovDefenderAvatarViewModel {
 public:
  void HandleCreation() override;
  void SetData(const Engine::Any& data) override;  // the Battle::VadovCharacter
  void OnShow() override;
  void OnHide() override;

 protected:
  bool CanShow() const override { return _boss != nullptr; }
  bool CanHide() const override { return false; }
  void Update(const DefenderAvatarUpdateMessage& message) override;

 private:
  void FollowStage(const StageChangeMessage& message);

  Engine::Ref<Battle::VadovCharacter> _boss;
  DESCRIBED(VadovBossAvatarViewModel)
};

}  // namespace Quib
