#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Application.h"
#include "engine/assets/Scenes.h"
#include "engine/core/Log.h"
#include "engine/ui/Pointer.h"
#include "framework/Framework.h"
#include "tests/support/TestFolder.h"

// An application whose first scene is written in the test, as the objects of a scene file.
struct TestScene {
  TestFolder Folder;
  std::unique_ptr<Engine::Application> App;

  TestScene() {
    Morvent::AddFramework();
    Folder.Write("project.asset", R"({ "type": "Project", "FirstScene": "first" })");
  }
  void AddScene(const std::string& name, const std::string& objects) const {  // to be called before Load
    Folder.Write(name + ".scene", R"({ "type": "Scene", "objects": [)" + objects + "] }");
  }
  void Load(const std::string& objects) {  // its components start in the first frame
    AddScene("first", objects);
    App = std::make_unique<Engine::Application>(
        Engine::ApplicationSettings{.Assets = Folder.Path, .FirstScene = "first"});
    App->Start();
  }
  static Engine::SceneObject& Object(std::string_view name) {  // also finds inactive objects
    for (auto* object : All()) {
      if (object->Name == name) return *object;
    }
    throw Engine::Error("There isn't an object " + std::string(name));
  }
  template <class T>
  static T& Find(std::string_view name) {
    return *Object(name).Find<T>();
  }
  void Tap(std::string_view name) {
    Engine::EventSystem::Tap(Object(name));
    App->Frames(2);
  }
  static std::string Problems() {  // the log's messages since the last call, one per line
    std::string lines;
    for (const auto& line : Engine::Log::Lines()) lines += line.Text + "\n";
    Engine::Log::Clear();
    return lines;
  }

 private:
  static std::vector<Engine::SceneObject*> All() {
    std::vector<Engine::SceneObject*> all;
    for (Engine::Scene* scene : Engine::Scenes::All()) {
      for (auto* root : scene->Roots()) all.push_back(root);
    }
    for (size_t i = 0; i < all.size(); ++i) {
      for (auto* child : all[i]->Children()) all.push_back(child);
    }
    return all;
  }
};
