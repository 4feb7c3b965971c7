#pragma once

#include <memory>

#include "engine/assets/DataAsset.h"
#include "engine/core/Callback.h"
#include "framework/Locator/IDisposable.h"
#include "source/Common/Localization/BaseLocalizationService.h"
#include "source/Common/Localization/LocalizationCharacterAttributes.h"

namespace Quib {

class BaseLocaleImpl;
struct ExoticTextMeshFontMapping;
struct IAssetHandle;
class CharacterDataInfo;
namespace Battle {
class CustomFloat;
struct ISkill;
enum class ECharacterStat : int32_t;
enum class ESkillType : int32_t;
enum class EStatBoostType : int32_t;
enum class EStatusEffectType : int32_t;
enum class EVadovEffectResist : int32_t;
}  // namespace Battle
enum class EAlliancePolicy : int32_t;
enum class EOutcomeModifier : int32_t;
enum class ERoleInAlliance : int32_t;

// A message, once: from now on keys have their texts.
struct LocalizationReadyMessage {};

// The texts of the player's language. A key is found exactly as it is written; one without a text is shown itself.
class LocalizationService : public BaseLocalizationService, public Morvent::IDisposable {
 public:
  static bool ShowLocalizationKeysOnly;  // for those who check screens; counts for the next service that is made

  LocalizationService();
  explicit LocalizationService(Engine::Owned<BaseLocaleImpl> locale);
  ~LocalizationService() override;
  void Dispose() override;

  bool Ready() const;
  const std::string& CurrentLanguage() const;  // as the device names it: "English"

  // For a text to show. GetLocalize gives "" where a key would show.
  std::string Localize(std::string_view key) override;
  std::string GetLocalize(std::string_view localizationKey);
  // The text as the table has it, "\n" and the like still escaped. Nothing is copied: it lives as long as the service,
  // and a key without a text is the caller's own.
  std::string_view GetLocalizedString(std::string_view key [[clang::lifetimebound]]) const;
  bool HasLocalizedText(std::string_view key) const;

  // ---- What players call things of the game. Each is defined with what it tells of.

  using Text = std::string_view;
  std::string GetSkillName(Text skill, Text skillVersion = "");
  std::string GetSkillDescription(Text skill, Text skillVersion = "",
                                  const LocalizationCharacterAttributes& owner = {});
  std::string GetSkillUpgradeDescription(Text skill);
  std::string GetSkillTypeDescription(Battle::ESkillType type, bool isBasicAttack = false);
  std::string GetSynergySkillTitle(Battle::ESkillType type, Text skill, Text skillVersion);
  // What the skill does in its owner's hands; one that the stage brings has no owner.
  std::string GetSynergySkillDescription(const Battle::ISkill& skill, CharacterDataInfo* owner);
  std::string GetSynergyTagsLocalization(const std::vector<std::string>& tags);  // a line each

  std::string GetStatName(Battle::ECharacterStat stat);
  std::string GetStatDescription(Text statName);
  std::string GetGadgetStatBoostDescription(Battle::EStatBoostType boostType, const Battle::CustomFloat& amount);
  std::string GetLocalizedStatusEffectName(Battle::EStatusEffectType type);
  std::string GetLocalizedStatusEffectDescription(Battle::EStatusEffectType type, int32_t buffCount);
  static float GetStatChangeAmount(Battle::EStatusEffectType statusEffectType);  // ArgumentError: it changes no stat
  std::string GetGrantResistTypeName(Battle::EVadovEffectResist resist);
  std::string GetGrantResistTypeName(Battle::EStatusEffectType type);
  std::string GetResistEffectDescription(Battle::EVadovEffectResist resist);
  std::string GetResistEffectDescription(Battle::EStatusEffectType type);
  std::string GetAccuracyEffectDescription(Battle::EStatusEffectType type);
  std::string GetLocalizedOutcomeModifier(EOutcomeModifier modifier);
  std::string GetCounterLabel() { return Localize("info_effect_counter"); }
  std::string GetCooldownReducedLabel() { return Localize("info_effect_reduced_cooldown"); }
  std::string GetWarmupReducedLabel() { return Localize("info_effect_reduced_warmup"); }

  std::string GetLocalizedGachaInfoTitle(const std::string& regionName) {
    return regionName.empty() ? "" : Localize("gacha_" + regionName + "_name");
  }
  std::string GetLocalizedCharacterName(const std::string& characterName) { return Localize(characterName + "_name"); }
  std::string GetLocalizedAlliancePolicy(EAlliancePolicy policy);
  std::string GetLocalizedAlliancePolicySearchResult(EAlliancePolicy policy);
  std::string GetLocalizedAllianceRole(ERoleInAlliance role);
  std::string GetOnLabel() { return Localize("label_on"); }
  std::string GetOffLabel() { return Localize("label_off"); }
  static std::string CamelCaseToUnderScoreLocaleKey(Text text);  // "SureCounter": "Sure_Counter"

  // Other fonts for languages that need them; none for most.
  Engine::Ref<ExoticTextMeshFontMapping> CurrentFontMapping() const;
  Engine::Event<LocalizationService&> FontChanged;
  void RemapFonts(Engine::Ref<ExoticTextMeshFontMapping> fontMapping);

 private:
  void SendReadyMessage();
  void HandleFontsLoaded(const std::shared_ptr<IAssetHandle>& handle);

  Engine::Owned<BaseLocaleImpl> _locale;
  std::shared_ptr<IAssetHandle> _fontMappingHandle;
  Engine::Ref<ExoticTextMeshFontMapping> _fontMapping;
};

}  // namespace Quib
