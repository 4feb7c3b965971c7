/*
 * Holds the state and the entry points of the developers' menu. The bound properties carry what
 * the screen shows, the public methods answer its buttons, and the private ones build the rows and
 * send their requests. Text typed into the filter travels through SetFilter to the sections
 * subscribed to it.
 */
#pragma once

#include "source/Features/Debug/Menu/DebugGenericFacade.h"
#include "source/Features/Debug/Menu/DebugGenericItemTypeView.h"

namespace Quib {

// The developers' menu: pages of buttons, and everything that a player can have. The key "[" opens it.
class DebugGenericViewModel : public ViewModel {
 public:
  // The three Interactable properties for items, name and quests are false while a request of
  // their kind is under way.
  PropertyBinding<bool> VideoAdAvailable, OfferWallAvailable, DebugItemInteractable, DebugUpdateNameInteractable,
      UpdateQuestsInteractable, ContextualTutorialsEnabled;
  PropertyBinding<std::string> BuildInformation, PredictionVersion, DownloadInformation, EnduranceTowerStagesToggleText,
      InvalidBattlesToggleText;
  Engine::Event<const std::string&> SetFilter;

  void OnShow() override;
  void HandleFrame() override;

  // ---- Pages
  void SwitchMenu();
  // A second call doesn't hide the page again. These three leave _currentMenu alone, so OnShow
  // leads back to the regular page and SwitchMenu to the one after it.
  void ToggleBattleSandboxVisibility() { ShowOnly(_battleSandboxObject); }
  void ToggleGiftGrabVisibility() { ShowOnly(_giftGrabObject); }
  void ToggleTutorialVisibility() { ShowOnly(_tutorialObject); }

  // ---- Items for the player
  void UpdateFilter(const std::string& text) { SetFilter.Raise(text); }
  void OnRequestButtonPress(Engine::Ref<DebugButtonBinding> pOrigin);

  // ---- Actions
  void UpdateName();
  void StartCreateAlliance();
  void UpdateGoalsAndQuests();
  void OnMaximizeTierStarsPress();
  void EnduranceTowerToggleEnableAllStages();
  void EnduranceTowerExhaustAllCharacters();
  void EnduranceTowerReviveAllCharacters();
  void ToggleInvalidBattles();
  void ShowVideoAd();
  void ShowOfferWall();
  void OnRequestHelpButtonPress();
  void OnForceUpdate();
  void OnForceServerError();
  void OnResetGame();
  void OpenErrorHandlingTool();
  void OpenTutorialSteps();
  void SkipTutorial();

 private:
  using RowOptions = DebugGenericItemType;
  void ShowOnly(const Engine::Ref<Engine::SceneObject>& shown);
  void Fill();
  DebugGenericItemTypeView& AddType();
  void AddLevels();
  void AddKinds();
  void AddFiltered(EGenericItemType type, const std::string& title, const RowOptions& options);
  void AddStatBoosts();

  void Request(const DebugGenericGameItemView& row);
  void Request(const DebugGenericItemView& row);
  void RequestMaterials(int32_t amount);
  void RequestCalendars(const DebugGenericItemView& row);
  void RequestBoosts(const DebugGenericItemView& row);
  void OnItemIncrementDone(const DebugGenericFacade::Item& requestedItem);
  void Reset() { DebugItemInteractable = true; }

  Engine::Ref<Engine::SceneObject> ItemsContainer;
  Engine::Ref<DebugGenericItemTypeView> ItemTypeTemplate;
  // Fill makes one section of each entry, after those from AddLevels and AddKinds.
  std::vector<DebugGenericItemType> DebugGenericItemTypes;  // each has a title of its own in the menu
  // Needs at least one page, since OnShow and SwitchMenu index into it.
  std::vector<Engine::Ref<Engine::SceneObject>> AvailableMenus;
  // Replace the pages while they are open.
  Engine::Ref<Engine::SceneObject> _battleSandboxObject, _giftGrabObject, _tutorialObject;
  Engine::Ref<Engine::TextInput> _textInput;
  // Below this level, StartCreateAlliance does nothing.
  int32_t _allianceFeatureRequiredLevel = 10;
  // Kept while the menu is closed, so it reopens on the same page.
  size_t _currentMenu = 0;
  bool _isFilled = false;
  DESCRIBED(DebugGenericViewModel)
};

}  // namespace Quib
