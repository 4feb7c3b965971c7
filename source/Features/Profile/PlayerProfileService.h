#pragma once

#include "source/Features/Profile/PlayerNameConfig.h"
#include "source/Features/Profile/PlayerProfileData.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TBuyNameChangeResponse;
enum class TEChangeNameResult : int32_t;
}  // namespace Client
struct DataModelUpdated;

// The profiles that players see of each other, their titles, and changes of the player's name with their price.
class PlayerProfileService : public IClientSubService {
 public:
  using ProfileHandler = Engine::Callback<void(const Quib::PlayerProfileData&)>;
  using PlayerNameConfigDelegate = Engine::Callback<void(const PlayerNameConfig&)>;
  using BuyChangePlayerNameDelegate =
      Engine::Callback<void(Client::TEChangeNameResult result, const std::string& name)>;
  using Error = Engine::Callback<void()>;

  explicit PlayerProfileService(ClientServices& parent);
  void Initialize() override;
  void AfterInitialize() override;
  void Dispose() override;

  std::optional<Quib::PlayerProfileData> PlayerProfileData;  // the player's own, as the server has last sent it
  // If a profile can't be loaded, only the caller is informed: the player sees no error.
  void GetPlayerProfileData(ProfileHandler success, Error error);
  void GetOtherPlayerProfileData(const std::string& id, ProfileHandler success, Error error);

  // If `titleId` is "", the player's title is removed.
  void ChangeTitle(const std::string& playerId, const std::string& titleId, Engine::Callback<void()> success,
                   Error error);

  void GetPlayerNameConfig(PlayerNameConfigDelegate callback, Error error);
  void BuyChangePlayerName(const std::string& name, BuyChangePlayerNameDelegate callback);

  void RequestToggleLookingForAlliance(bool lookingForAlliance, Engine::Callback<void(bool)> onSuccess, Error onError);

 private:
  void HandleDataModelUpdated(const DataModelUpdated&) { _nameConfig.reset(); }
  void HandleNameBought(const std::string& name, const Client::TBuyNameChangeResponse& response,
                        const BuyChangePlayerNameDelegate& callback);
  void HandleNameChangeFailed(const std::string& name, const BuyChangePlayerNameDelegate& callback);
  void FetchTimeToReset();

  std::optional<PlayerNameConfig> _nameConfig;
};

}  // namespace Quib
