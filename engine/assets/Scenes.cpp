#include "engine/assets/Scenes.h"

#include <algorithm>
#include <unordered_map>

#include "engine/assets/DataAsset.h"
#include "engine/assets/Reader.h"
#include "engine/assets/Store.h"
#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Log.h"

namespace Engine {

// Assets/project.asset: settings shared by all scenes.
struct Project : DataAsset {
  std::vector<std::string> Layers;                // the index is the layer's number
  std::unordered_map<std::string, Color> Colors;  // colour names that scenes use instead of "#2A3260"
  std::string FirstScene;
  DESCRIBED(Project)
};
DESCRIBE(Project, DataAsset, Layers, Colors, FirstScene);

struct PendingScene {
  Ref<Scene> Target;
  std::string Name;
  SceneMode Mode;
  bool IsAllowed;
  SceneLoad Operation;
};

namespace {
std::vector<std::shared_ptr<PendingScene>> _pending;
std::vector<Ref<Scene>> _unloading;  // removed in the next frame
Event<Scene&, SceneMode> _loaded;
Event<Scene&> _unloaded;

Project& TheProject() {
  static Ref<Project> project;
  if (!project) {
    auto* found =
        dynamic_cast<Project*>(AssetSearch::Shipped().Find("Assets/project.asset", WantedAsset::Of<Project>()));
    project = found ? Ref<Project>(found) : CreateAsset<Project>();
  }
  return *project;
}

void Unload(Scene& scene) {
  World::Remove(scene);
  FrameClock::Guard("A listener of unloaded scenes failed", [&] { _unloaded.Raise(scene); });
}

void Fail(PendingScene& load, const std::string& why) {
  Log::Error("The scene " + load.Name + " can't be loaded: " + why);
  if (load.Target) World::Remove(*load.Target);
  load.Operation.Finish(nullptr);
}

void Activate(PendingScene& load) {
  WantedAsset wanted{typeid(Scene), [](Object& candidate) -> Object* {
                       auto* text = dynamic_cast<TextAsset*>(&candidate);
                       return text && AssetReader::IsScene(text->Text()) ? text : nullptr;
                     }};
  auto* file = dynamic_cast<TextAsset*>(AssetSearch::Find(load.Name, wanted));
  if (!file) {
    auto* other = dynamic_cast<TextAsset*>(AssetSearch::Find(load.Name + ".scene", WantedAsset::Of<TextAsset>()));
    Fail(load, other ? other->Path + " isn't a scene file." : "there is no such file.");
    return;
  }
  std::vector<Owned<SceneObject>> objects;
  try {
    objects = AssetReader::ReadScene(file->Text(), file->Path, nullptr);
  } catch (const std::exception& error) {
    Fail(load, file->Path + ": " + error.what());
    return;
  }
  Scene& scene = *load.Target;
  if (load.Mode == SceneMode::Single) {
    for (Scene* other : World::Scenes()) {
      if (other != &scene && other->IsLoaded() && !World::IsKept(*other)) Unload(*other);
    }
  }
  World::SetLoaded(scene);
  if (load.Mode == SceneMode::Single) World::SetActive(&scene);
  std::vector<SceneObject*> roots;
  for (auto& object : objects) roots.push_back(&World::AddTree(std::move(object), scene, false));
  for (SceneObject* root : roots) {
    if (root->GetLife()->IsAlive()) World::ActivateIfNeeded(*root);
  }
  FrameClock::Guard("A listener of loaded scenes failed", [&] { _loaded.Raise(scene, load.Mode); });
  load.Operation.Finish(&scene);
}

const FrameStep _loads(FrameStep::When::Load, [] {
  for (const Ref<Scene>& scene : std::exchange(_unloading, {})) {
    if (scene) Unload(*scene);
  }
  auto pending = std::exchange(_pending, {});
  for (const auto& load : pending) {
    if (!load->Target) {
      load->Operation.Finish(nullptr);  // it was unloaded before it was activated
    } else if (load->IsAllowed) {
      FrameClock::Guard("The scene " + load->Name + " failed to load", [&] { Activate(*load); });
    } else {
      _pending.push_back(load);
    }
  }
  FrameClock::ReportEnded();  // so that a load is reported in the frame in which it finishes
});

const ApplicationPart _part(ApplicationPart::Phase::Scenes, nullptr, [] {
  _pending.clear();
  _unloading.clear();
  _loaded.Clear();
  _unloaded.Clear();
});
}  // namespace

void SceneLoad::SetActivation(bool isAllowed) {
  if (Pending) Pending->IsAllowed = isAllowed;
}

SceneLoad Scenes::Load(const std::string& name, SceneMode mode, bool activate) {
  auto load = std::make_shared<PendingScene>();
  load->Name = name.empty() ? TheProject().FirstScene : name;
  load->Target = World::Add(load->Name);
  load->Mode = mode;
  load->IsAllowed = activate;
  _pending.push_back(load);
  SceneLoad handle = load->Operation;
  handle.Pending = load;
  return handle;
}

void Scenes::Unload(const std::string& name) {
  const Ref<Scene> scene = Find(name);
  if (!scene) return Log::Error("The scene " + name + " can't be unloaded: it is not loaded.");
  _unloading.push_back(scene);
}
std::vector<Scene*> Scenes::All() { return World::Scenes(); }

// Ignores scenes that are being unloaded: a caller that needs one has to load it again.
Ref<Scene> Scenes::Find(std::string_view name) {
  for (Scene* scene : World::Scenes()) {
    if (scene->Name == name && std::ranges::find(_unloading, Ref<Scene>(scene)) == _unloading.end()) return scene;
  }
  return {};
}

Ref<Scene> Scenes::Active() { return World::Active(); }
void Scenes::SetActive(Ref<Scene> scene) { World::SetActive(std::move(scene)); }
Event<Scene&, SceneMode>& Scenes::Loaded() { return _loaded; }
Event<Scene&>& Scenes::Unloaded() { return _unloaded; }

static Ref<SceneObject> FindActive(const std::vector<SceneObject*>& objects, std::string_view name) {
  for (SceneObject* object : objects) {
    if (!object->IsActive()) continue;
    if (object->Name == name) return object;
    if (Ref<SceneObject> found = FindActive(object->Children(), name)) return found;
  }
  return {};
}

Ref<SceneObject> Scenes::FindObject(std::string_view name) {
  for (Scene* scene : World::Scenes()) {
    if (Ref<SceneObject> found = FindActive(scene->Roots(), name)) return found;
  }
  return {};
}

bool Scenes::Deliver(std::string_view object, std::string_view operation, const std::string& text) {
  Ref<SceneObject> target = FindObject(object);
  if (!target) {
    Log::Error("No object is called " + std::string(object) + " to receive " + std::string(operation) + ".");
    return false;
  }
  return target->Call(operation, text);
}

int32_t Scenes::Layer(std::string_view name) {
  const auto& layers = TheProject().Layers;
  auto found = std::ranges::find(layers, name);
  return found == layers.end() ? -1 : int32_t(found - layers.begin());
}

int32_t Scenes::LayerMask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  for (std::string_view name : names) {
    if (int32_t layer = Layer(name); layer >= 0 && layer < 32) mask |= 1u << layer;
  }
  return int32_t(mask);
}

std::optional<Color> Scenes::FindColor(const std::string& name) {
  const auto& colors = TheProject().Colors;
  const auto found = colors.find(name);
  return found == colors.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace Engine
