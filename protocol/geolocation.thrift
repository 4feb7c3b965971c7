// The player's location, as far as consent depends on it.
namespace * quib.protocol.geolocation

struct TGeolocationRequest {
  1: optional string ip  // absent: the address of the client
}

struct TGeolocationIsFromEUResponse {
  1: optional bool isFromEU
}

struct TGetIdfaResponse {
  1: optional bool getIdfa  // ask the player for the advertising identifier
}

struct TGeolocationService {
}
