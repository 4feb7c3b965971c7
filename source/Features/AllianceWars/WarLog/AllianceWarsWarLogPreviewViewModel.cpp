#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogPreviewViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/WarLog/AllianceWarsWarLogEntryViewModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Preview = AllianceWarsWarLogPreviewViewModel;

DESCRIBE(AllianceWarsWarLogPreviewViewModel, ViewModel, HasLines, PlayerName1, PlayerMessage1, PlayerName2,
         PlayerMessage2, PlayerName1Color, PlayerName2Color, OnInfoButtonClick);

void Preview::OnShow() {
  ViewModel::OnShow();
  CleanupPreviewMessages();
  const auto wars = The<AllianceWarsFacade>();
  wars->OnWarLogUpdatedEvent.Add(Engine::Bind<&Preview::OnWarlogUpdated>(this));
  wars->OnPhaseChangedEvent.Add(Engine::Bind<&Preview::OnWarPhaseChanged>(this));
  wars->UpdateWarLog();
}

void Preview::OnHide() {
  const auto wars = The<AllianceWarsFacade>();
  wars->OnWarLogUpdatedEvent.Remove(Engine::Bind<&Preview::OnWarlogUpdated>(this));
  wars->OnPhaseChangedEvent.Remove(Engine::Bind<&Preview::OnWarPhaseChanged>(this));
  ViewModel::OnHide();
}

void Preview::OnWarlogUpdated(const AllianceWarsFacade::Entries& entries) {
  const auto show = [](const AllianceWarsWarLogEntry& entry, auto& name, auto& color, auto& message) {
    name = entry.ActorName;
    color = AllianceWarsWarLogEntryViewModel::ColorOf(entry);
    message = AllianceWarsWarLogEntryViewModel::MessageOf(entry);
  };
  HasLines = HasLines || !entries.empty();
  if (!entries.empty()) show(*entries[0], PlayerName1, PlayerName1Color, PlayerMessage1);
  if (entries.size() > 1) show(*entries[1], PlayerName2, PlayerName2Color, PlayerMessage2);
}

void Preview::CleanupPreviewMessages() {
  HasLines = false;
  PlayerName1 = PlayerMessage1 = PlayerName2 = PlayerMessage2 = "";
}

void Preview::OnInfoButtonClick() {
  Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_WAR_LOG);
}

}  // namespace Quib
