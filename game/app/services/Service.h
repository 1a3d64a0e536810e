// Service: what the application core asks of a part of the game that is built on top of it.
//
// That part derives from its service, answers what it can, and takes the place while it lives:
//
//     class DataHandler : public Component, public PlayerDataService {
//         void OnCreate() override { PlayerDataService::Use(this); }
//         void OnDestroy() override { PlayerDataService::Use(nullptr); }
//         bool isMusicEnabled() const override;
//     };
//
// While nobody has, each operation answers as it stands in the service: the game runs without that part.
#pragma once

namespace game {

template <class T>
class Service {
public:
    Service() = default;
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;

    // Never none.
    static T& Get() {
        static T nobody;
        return current ? *current : nobody;
    }
    static bool IsThere() { return current != nullptr; }
    static void Use(T* service) { current = service; }

protected:
    ~Service() {
        if (current == this) current = nullptr;
    }

private:
    static inline T* current = nullptr;
};

}  // namespace game
