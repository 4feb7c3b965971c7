// Figures of characters on screens: they are loaded, shown, replaced at any moment, and removed completely.
#include <filesystem>
#include <random>

#include "engine/assets/Bundle.h"
#include "engine/files/Files.h"
#include "engine/render/Renderer.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryGacha.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreen.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreenBoss.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Features/Characters/Figures/ShownCharacter.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/OpenBundles.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct FigureTest : StartedGame {
  using Handle = CharacterObjectFactoryBase::Handle;
  Engine::Ref<Engine::SceneObject> Root;

  void Begin() {
    Start();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(App->FramesUntil([] { return AssetBundleLoadFacade::AssetLoader().BundleTree() != nullptr; }));
    Root = Engine::SceneObject::Create("Stage");
  }
  static std::vector<std::string> AllCharacters() {
    std::vector<std::string> ids;
    for (const auto& character : The<GameItemFacade>()->GetGameItemsByType<GICharacter>(GameItemType::Character)) {
      ids.push_back(character->Id());
    }
    return ids;
  }
  static size_t CountComponents() { return Engine::Scenes::FindAll<Engine::Component>(true).size(); }
  static bool IsSeen(const Engine::SceneObject& figure) {
    const auto renderers = figure.FindAllBelow<Engine::Renderer>();
    return !renderers.empty() && std::ranges::all_of(renderers, &Engine::Renderer::IsVisible);
  }
  // Returns the factory's response; none: it never responds.
  std::optional<std::string> SendRequest(const std::string& id, int32_t skin = 0) {
    std::optional<std::string> response;
    const Handle figure = The<CharacterObjectFactoryUnlock>()->BuildCharacter(
        id, [&](const Handle& shown) { response = shown ? shown->Instance()->Name : "nobody"; }, {Root}, 0, skin);
    EXPECT_FALSE(response) << "the callback must not run during the call";
    App->FramesUntil([&] { return response.has_value(); });
    return response;
  }
};

TEST_F(FigureTest, ASavedOffsetOfAModelOnlyAppliesOnTheWheel) {
  Begin();
  const auto model = The<AssetFacade>()->GetCharacterTemplate("ember", 0, {}, true);
  ASSERT_TRUE(App->FramesUntil([&] { return bool(model->Asset()); }));
  const Engine::Vector3 saved{3, -1, 2};
  model->Asset().As<Engine::SceneObject>()->SetLocalPosition(saved);
  const auto placeBy = [&](CharacterObjectFactoryBase& factory) {
    ShownCharacter character;
    std::optional<Engine::Vector3> place;
    character.Show(factory, "ember", {Root}, 0, 0,
                   [&place](const Handle& shown) { place = shown->Instance()->LocalPosition(); });
    App->FramesUntil([&] { return place.has_value(); });
    return place;
  };
  EXPECT_EQ(placeBy(*The<CharacterObjectFactoryUnlock>()), Engine::Vector3());
  EXPECT_EQ(placeBy(*The<CharacterObjectFactoryGacha>()), saved);
}

TEST_F(FigureTest, AfterManyChangesOnlyTheLastFigureExists) {
  Begin();
  std::mt19937 random(7);
  const auto characters = AllCharacters();
  ASSERT_GT(characters.size(), 10u);
  const Engine::Ref<CharacterObjectFactoryBase> factories[] = {
      The<CharacterObjectFactoryUnlock>(), The<CharacterObjectFactoryGacha>(), The<CharacterObjectFactoryHomeScreen>(),
      The<CharacterObjectFactoryHomeScreenBoss>()};
  ShownCharacter character;
  std::string received, last;
  const auto show = [&](const std::string& id) {
    last = id;
    character.Show(*factories[random() % 4], id, {Root}, 0, 0, [&received, id](const auto&) { received = id; });
  };
  const auto forget = [&] {
    character.Clear();
    Play(3);
  };
  for (const std::string& id : characters) {  // loads the animations, which stay in memory
    The<CharacterFacade>()->GetCharacterConfig(The<GameItemFacade>()->GetGameItemById<GICharacter>(id)->Name(), id, {},
                                               [](const auto&, const auto&) {});
  }
  show(characters[0]);
  App->FramesUntil([&] { return received == last; });
  forget();
  const size_t components = CountComponents(), bundles = CountOpenBundles();

  for (int32_t change = 0; change < 100; ++change) {
    show(change < int32_t(characters.size()) ? characters[size_t(change)] : characters[random() % characters.size()]);
    for (uint32_t frames = random() % 4; frames > 0; --frames) App->Frame();
    if (random() % 4 == 0) App->FramesUntil([&] { return received == last; });
    EXPECT_TRUE(received.empty() || received == last || !character.Instance()) << received << " instead of " << last;
  }
  ASSERT_TRUE(App->FramesUntil([&] { return received == last && character.Instance(); }));
  ASSERT_EQ(Root->Children().size(), 1u);
  EXPECT_EQ(Root->Children()[0], character.Instance().Get());
  EXPECT_TRUE(IsSeen(*character.Instance()));
  EXPECT_GT(CountOpenBundles(), bundles);

  forget();
  EXPECT_TRUE(Root->Children().empty());
  EXPECT_EQ(CountComponents(), components);
  EXPECT_EQ(CountOpenBundles(), bundles);
}

TEST_F(FigureTest, RequestsForMissingFiguresAreAlsoAnswered) {
  Begin();
  EXPECT_EQ(SendRequest("ember"), "ember");
  EXPECT_EQ(SendRequest("nobody"), "nobody") << "the catalogue has no such character";
  EXPECT_EQ(SendRequest("ember", 9), "nobody") << "there is no such skin";
  EXPECT_THROW(SendRequest(""), Engine::ArgumentError);

  ShownCharacter character;
  character.Show(*The<CharacterObjectFactoryUnlock>(), "ember", {Root}, 0, 9);
  EXPECT_TRUE(character.IsCurrent("ember", 9));
  EXPECT_TRUE(App->FramesUntil([&] { return !character.IsCurrent("ember", 9); }))
      << "a missing skin must be requested again next time";
}

TEST_F(FigureTest, AFigureLoadsDespiteDamagedOrMissingFiles) {
  const std::string frost = "characters/element/frost/prefabs/frost_1";
  const auto bundle = Engine::Bundle::Packed({"Assets/" + frost + ".template"});
  const std::string place =
      ContentHost::BundleFolder(BundleEntry::Types::AssetBundles, Samples::ContentVersion()) + frost;
  Server.Content().Serve(place, {"", 404});
  Begin();
  EXPECT_EQ(SendRequest("frost"), std::nullopt);
  Server.Content().Serve(place, {{bundle.begin(), bundle.end()}});
  EXPECT_EQ(SendRequest("frost"), "frost");

  Play(3);
  int32_t damaged = 0;
  for (const auto& file : std::filesystem::recursive_directory_iterator(Folder.Path)) {
    if (!file.path().string().ends_with(frost)) continue;
    Engine::Files::Write(file.path(), "damaged");
    ++damaged;
  }
  EXPECT_EQ(damaged, 1);
  EXPECT_EQ(SendRequest("frost"), "frost");
}

}  // namespace
}  // namespace Quib
