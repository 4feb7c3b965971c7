// The players' favourite characters.

#include <set>

#include "app/samples/server/Endpoint.h"
#include "protocol/profile_settings.h"

namespace Quib::Samples {

using namespace Client;

struct Favorites {
  std::set<std::string> Characters;
};

static void GetFavorites(TFavoriteCharactersResponse& response, ServerCall& call) {
  const auto& characters = call.Player().Of<Favorites>().Characters;
  response.FavoriteCharacters = std::vector<std::string>(characters.begin(), characters.end());
}
static const Endpoint _favorites("/player/profile/getFavoriteCharacters", &GetFavorites);

static void AddFavorite(const TFavoriteCharactersRequest& request, ServerCall& call) {
  call.Player().Of<Favorites>().Characters.insert(request.CharacterId);
}
static const Endpoint _add("/player/profile/addFavoriteCharacter", &AddFavorite);

static void RemoveFavorite(const TFavoriteCharactersRequest& request, ServerCall& call) {
  call.Player().Of<Favorites>().Characters.erase(request.CharacterId);
}
static const Endpoint _remove("/player/profile/removeFavoriteCharacter", &RemoveFavorite);

}  // namespace Quib::Samples
