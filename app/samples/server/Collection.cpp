// The players' favourite characters.

#include <set>

#include "app/samples/server/Answer.h"
#include "protocol/profile_settings.h"

namespace Quib::Samples {

using namespace Client;

struct Favorites {
  std::set<std::string> Characters;
};

static void TellFavorites(TFavoriteCharactersResponse& told, Visit& visit) {
  const auto& characters = visit.Player().Of<Favorites>().Characters;
  told.FavoriteCharacters = std::vector<std::string>(characters.begin(), characters.end());
}
static const Answer _favorites("/player/profile/getFavoriteCharacters", &TellFavorites);

static void AddFavorite(const TFavoriteCharactersRequest& asked, Visit& visit) {
  visit.Player().Of<Favorites>().Characters.insert(asked.CharacterId);
}
static const Answer _add("/player/profile/addFavoriteCharacter", &AddFavorite);

static void RemoveFavorite(const TFavoriteCharactersRequest& asked, Visit& visit) {
  visit.Player().Of<Favorites>().Characters.erase(asked.CharacterId);
}
static const Answer _remove("/player/profile/removeFavoriteCharacter", &RemoveFavorite);

}  // namespace Quib::Samples
