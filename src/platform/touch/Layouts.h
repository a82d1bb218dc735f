#pragma once

class Layout;
class SceneObject;

// Collects the layouts that something has changed and brings them up to date once a frame.
class Layouts {
 public:
  static void Changed(Layout* layout);
  static void Update(const SceneObject* within = nullptr);  // only those at or below an object, when given
};
