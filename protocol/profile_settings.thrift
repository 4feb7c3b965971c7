// Settings made by players: a new name, whether they are looking for an alliance, favourite characters.
namespace * quib.protocol.profile_settings

enum TEChangeNameResult {
  EXCEEDED_NAME_CHANGES = 0,
  FORBIDDEN_NAME = 1,
  INTERNAL_ERROR = 2,
  NOT_ENOUGH_RESOURCES = 3,
  SUCCESS = 4,
}

struct TBuyNameChangeRequest {
  1: optional string desiredName
}

struct TBuyNameChangeResponse {
  1: optional TEChangeNameResult changeNameResult
  2: optional i32 currentNameChanges
}

struct TToggleLookingForAllianceRequest {
  1: optional bool lookingForAlliance
}

struct TToggleLookingForAllianceResponse {
  1: optional bool lookingForAlliance
}

// Adds or removes a favourite, depending on the endpoint.
struct TFavoriteCharactersRequest {
  1: optional string characterId
}

struct TFavoriteCharactersResponse {
  1: optional list<string> favoriteCharacters
}
