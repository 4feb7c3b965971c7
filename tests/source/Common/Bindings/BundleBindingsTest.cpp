// Pictures from the content bundles.
#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/ui/Graphic.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/consumables.h"
#include "source/Common/Assets/AssetBundlePaths.h"
#include "source/Common/Bindings/BaseBundleImageBinding.h"
#include "source/Common/Bindings/BaseBundleLoader.h"
#include "source/Common/Bindings/BundleAssetSetMessage.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/IconLocation.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "tests/support/BundleDevice.h"

namespace {

struct CardViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Any> Picture;  // a path or a texture
  DESCRIBED(CardViewModel)
};
DESCRIBE(CardViewModel, Quib::ViewModel, Picture);

struct CardPictureBinding : Quib::BaseBundleImageBinding {
  void SetTexture(const Engine::Ref<Engine::Texture>& texture) override {
    Owner().Find<Engine::RawImage>()->Texture = texture;
  }
  DESCRIBED(CardPictureBinding)
};
DESCRIBE(CardPictureBinding, Quib::BaseBundleImageBinding);

struct CardLoader : Quib::BaseBundleLoader {
  void OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) override {
    if (auto image = Owner().Find<Engine::RawImage>()) image->Texture = asset;
  }
  DESCRIBED(CardLoader)
};
DESCRIBE(CardLoader, Quib::BaseBundleLoader);

struct Catalogue : Quib::GameItemFacade {
  Catalogue() : GameItemFacade(nullptr) {}
  std::shared_ptr<Quib::GIModel> GetModelById(const std::string& id, Quib::GameItemType) const override {
    Quib::Client::TAsset asset;
    asset.EnginePath = id;
    return Quib::MakeItem<Quib::GIAsset>(asset);
  }
};

struct BundleBindingsTest : testing::Test, Quib::BundleDevice {
  Engine::Ref<Engine::SceneObject> Screen;

  BundleBindingsTest()
      : BundleDevice({{"BuiltIn/LoadingWheelSmall.template", R"({ "type": "Template", "name": "Wheel" })"}}) {
    for (const auto& [name, width] : {std::pair("north", '\x07'), {"south", '\x09'}, {"Materials/wood", '\x0B'}}) {
      const std::string file = std::string("Assets/UI/Icons/") + name + ".png";
      Folder.Write(file, std::string("\x89PNG\r\n\x1A\n\0\0\0\0IHDR\0\0\0", 19) + width + std::string("\0\0\0\x05", 4));
      AddFile(Quib::AssetBundlePaths::AssetPathToBundleName(file), {file});
    }
  }
  // A screen with a picture; `settings` are those of its binding.
  void Show(const std::string& settings = "", const std::string& binding = "CardPictureBinding") {
    Screen = Engine::Copy(Engine::Resources::Read<Engine::SceneObject>(
        R"({ "type": "Template", "name": "Screen", "UiRect": {}, "CardViewModel": {}, "children": [
             { "name": "Spinner", "active": false },
             { "name": "Picture", "UiRect": {}, "RawImage": {}, ")" +
        binding + R"(": { "_bindingProperty": "Picture")" + settings + "} } ] }"));
  }
  void Want(const Engine::Any& picture) const { Screen->Find<CardViewModel>()->Picture = picture; }
  static std::string Path(const std::string& name) { return "Assets/UI/Icons/" + name + ".png"; }

  Engine::SceneObject& Object() const { return *Screen->Child("Picture"); }
  Engine::RawImage& Image() const { return *Object().Find<Engine::RawImage>(); }
  CardPictureBinding& Binding() const { return *Object().Find<CardPictureBinding>(); }
  int32_t Shown() const {  // the width of the visible picture
    return Image().IsEnabled() && Image().Texture ? Image().Texture->Width : 0;
  }
  bool HasWheel() const { return Object().Child("Wheel") && Object().Child("Wheel")->IsActive(); }
  void Settle() {  // waits until everything is loaded
    App.FramesUntil([] { return false; }, 20);
  }
  bool Comes(int32_t width) {
    return App.FramesUntil([&] { return Shown() == width; }, 20);
  }
};

TEST_F(BundleBindingsTest, APictureIsLoadedWhileItsObjectIsActive) {
  Start();
  Show();
  Object().SetActive(false);
  Want(Path("north"));
  App.Frames(10);
  EXPECT_EQ(Shown(), 0);
  Object().SetActive(true);
  ASSERT_TRUE(Comes(7));
  EXPECT_LT(Image().Color.A, 0.1f);
  App.Frames(7);
  EXPECT_NEAR(Image().Color.A, 0.5f, 0.1f);
  App.Frames(8);
  EXPECT_EQ(Image().Color.A, 1);

  Engine::Ref<Engine::Texture> picture = Image().Texture;
  Object().SetActive(false);
  EXPECT_EQ(Shown(), 0);
  App.Frames(150);
  EXPECT_FALSE(picture);  // a hidden picture isn't kept in memory
  Object().SetActive(true);
  EXPECT_TRUE(Comes(7));

  Want(Path("south"));
  Want(Path("north"));
  Want(Path("south"));
  bool hasFlashed = false;
  EXPECT_TRUE(App.FramesUntil([&] { return (hasFlashed |= Shown() == 7), Shown() == 9; }, 20));
  EXPECT_FALSE(hasFlashed);
  Want({});
  EXPECT_EQ(Shown(), 0);
  App.Frames(5);
  EXPECT_FALSE(Image().IsEnabled());  // an image without a texture would be a white box
}

TEST_F(BundleBindingsTest, TheLoadingWheelOnlyAppearsAfterADelay) {
  Show();
  Want(Path("north"));
  Want({});
  App.Frames(5);
  EXPECT_FALSE(Object().Child("Wheel"));
  Want(Path("north"));
  App.Frames(5);  // the content isn't ready, so loading takes longer
  EXPECT_TRUE(HasWheel());
  Start();
  ASSERT_TRUE(Comes(7));
  EXPECT_FALSE(HasWheel());
  Want(Path("south"));
  ASSERT_TRUE(Comes(9));

  Want(Path("north"));  // still in memory
  for (int32_t i = 0; i < 5; ++i) {
    App.Frame();
    EXPECT_FALSE(HasWheel());
  }
  EXPECT_EQ(Shown(), 7);
  Want(Path("lost"));
  Settle();
  EXPECT_FALSE(HasWheel());
  EXPECT_EQ(Shown(), 0);
}

TEST_F(BundleBindingsTest, AFallbackReplacesAMissingPicture) {
  Start();
  Show();
  Binding().LoadWithFallback(Path("lost"), Path("north"));
  EXPECT_TRUE(Comes(7));
  Binding().LoadWithFallback(Path("south"), Path("north"));
  EXPECT_TRUE(Comes(9));
  Binding().LoadWithFallback("", Path("north"));
  EXPECT_TRUE(Comes(7));
  Object().SetActive(false);
  Binding().LoadWithFallback(Path("lost"), Path("south"));
  Object().SetActive(true);
  EXPECT_TRUE(Comes(9));
  Binding().LoadWithFallback(Path("lost"), Path("lost too"));
  Settle();
  EXPECT_EQ(Shown(), 0);
  EXPECT_FALSE(HasWheel());
  Want(Path("lost"));
  Settle();
  EXPECT_EQ(Shown(), 0);
}

TEST_F(BundleBindingsTest, MaterialIconsAreLoaded) {
  Start();
  Show();
  Catalogue catalogue;
  Glidan::ServiceFactory::Instance().RegisterSingleton<Quib::GameItemFacade>(
      Engine::Ref<Quib::GameItemFacade>(catalogue));
  using Material = Quib::CatalogueItem<Quib::Client::TMaterial, Quib::GameItemType::Material>;
  Quib::Client::TMaterial wood;
  wood.Name = "wood";
  const auto show = [&](const std::string& icon) {
    wood.AssetsMap[Quib::Client::TEAssetType::ICON] = icon;
    const auto place = Quib::FindIconLocation(*Quib::MakeItem<Material>(wood));
    Binding().LoadWithFallback(place.Path, place.OtherPath);
  };
  show(Path("north"));
  EXPECT_TRUE(Comes(7));
  show(Path("lost"));
  EXPECT_TRUE(Comes(11));
  show(Path("south"));
  EXPECT_TRUE(Comes(9));
  show("");
  EXPECT_TRUE(Comes(11));
}

TEST_F(BundleBindingsTest, APictureCanStayWhileTheNextOneLoads) {
  Start();
  Show(R"(, "_doNotReloadAsset": true, "_ignoreTransition": true)");
  Want(Path("north"));
  ASSERT_TRUE(Comes(7));
  EXPECT_EQ(Image().Color.A, 1);
  Want(Path("north"));
  EXPECT_EQ(Shown(), 7);
  Object().SetActive(false);
  App.Frames(150);
  Object().SetActive(true);
  EXPECT_EQ(Shown(), 7);
  Want({});
  EXPECT_EQ(Shown(), 0);
  Want(Path("north"));
  EXPECT_TRUE(Comes(7));
}

TEST_F(BundleBindingsTest, TexturesNeedNoLoading) {
  Start();
  auto texture = Engine::CreateAsset<Engine::Texture>();
  texture->Width = 3;
  texture->Height = 4;
  Show(R"(, "SetNativeSize": true)");
  Want(Path("north"));
  Want(texture);
  EXPECT_EQ(Shown(), 3);
  EXPECT_EQ(Image().GetRect().Size(), (Engine::Vector2{3, 4}));
  Settle();
  EXPECT_EQ(Shown(), 3);
  Object().SetActive(false);
  Object().SetActive(true);
  EXPECT_EQ(Shown(), 3);
  EXPECT_EQ(Image().Color.A, 1);
}

TEST_F(BundleBindingsTest, AHiddenPictureStaysHiddenWhileTheNextOneLoads) {
  Show(R"(, "_useAlphaInsteadOfEnable": true)");
  Want(Path("north"));
  Settle();
  EXPECT_EQ(Image().Color.A, 0);
  Start();
  ASSERT_TRUE(Comes(7));
  Settle();
  EXPECT_EQ(Image().Color.A, 1);
}

TEST_F(BundleBindingsTest, AScreenCanCloseWhileItsPictureLoads) {
  Start();
  Show();
  Want(Path("north"));
  App.Frames(2);
  Engine::Log::Clear();
  Engine::Destroy(Screen);
  Settle();
  EXPECT_TRUE(Engine::Log::Lines().empty());
}

TEST_F(BundleBindingsTest, AllPicturesOfAFrameRaiseOneMessage) {
  Start();
  Show(R"(, "SendMessageOnBundleAssetSet": true)");
  Engine::Copy(Engine::Ref(Object()), Screen);
  Engine::Copy(Engine::Ref(Object()), Screen);
  int32_t messages = 0;
  Morvent::MessageRouter::AddListener<Quib::BundleAssetSetMessage>([&](const auto&) { ++messages; });
  for (int32_t expected : {1, 2}) {
    Want(Path("north"));
    Settle();
    EXPECT_EQ(messages, expected);
  }
}

TEST_F(BundleBindingsTest, ALoaderPassesItsPictureOn) {
  Start();
  Show(R"(, "_loadingWheel": "#Spinner")", "CardLoader");
  const auto& spinner = *Screen->Child("Spinner");
  Want(Path("north"));
  EXPECT_TRUE(spinner.IsActive());
  ASSERT_TRUE(Comes(7));
  EXPECT_FALSE(spinner.IsActive());
  Want(Path("south"));
  EXPECT_EQ(Shown(), 0);
  ASSERT_TRUE(Comes(9));

  Object().SetActive(false);
  App.Frames(150);
  EXPECT_EQ(Shown(), 0);
  Object().SetActive(true);
  EXPECT_TRUE(Comes(9));
  Want(Path("lost"));
  EXPECT_TRUE(spinner.IsActive());
  Settle();
  EXPECT_FALSE(spinner.IsActive());
}

}  // namespace
