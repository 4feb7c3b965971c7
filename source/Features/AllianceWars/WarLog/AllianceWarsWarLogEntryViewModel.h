#pragma once

#include "engine/assets/DataAsset.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"

namespace Engine {
struct Texture;
}

namespace Quib {

// The icons of the log's lines.
struct AllianceWarsWarLogIconAsset : Engine::DataAsset {
  Engine::Ref<Engine::Texture> Unlock, Cleared, Cannon, Donation, Milestone;
  DESCRIBED(AllianceWarsWarLogIconAsset)
};

// A line of the war's log: who has done what, and how long ago.
class AllianceWarsWarLogEntryViewModel : public ViewModelOf<AllianceWarsWarLogEntry> {
 public:
  PropertyBinding<bool> IsEnemyLogEntry, IsBuffIcon;
  PropertyBinding<std::string> PlayerName, Message, Time;
  PropertyBinding<Engine::Color> PlayerNameColor;
  PropertyBinding<Engine::Ref<Engine::Texture>> Icon;
  PropertyBinding<BuffPaletteLoadData> BuffIcon;

  static Engine::Color ColorOf(const AllianceWarsWarLogEntry& entry);  // of the acting player's name
  static std::string MessageOf(const AllianceWarsWarLogEntry& entry);  // without the line break at its end

  void SetData(const Engine::Any& data) override;  // shows the data itself: rows are reused without OnShow
  void OnShow() override;
  void HandleDestruction() override;
  void OnLogActorNameClick();

 private:
  void Show();
  void ShowIcon();

  AssetHandleRef _icons;
  DESCRIBED(AllianceWarsWarLogEntryViewModel)
};

}  // namespace Quib
