#pragma once
namespace engine {
class PhysicsWorld {};
}
