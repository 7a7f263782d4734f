#pragma once

// Process-wide state lives in services: Service<T>() makes the one T on first use, and it ends when the engine stops,
// in the reverse order of making. So a restarted client, and every test, starts from nothing. Main thread only.
// A constructor may use other services but not its own.

namespace Services {
void Register(void (*end)());
void EndAll();
[[noreturn]] void ThrowReentered(const char* function);

template <class T>
inline T* instance = nullptr;
template <class T>
inline bool making = false;

template <class T>
T& Create() {
    if (making<T>) ThrowReentered(__PRETTY_FUNCTION__);
    struct Making {
        Making() { making<T> = true; }
        ~Making() { making<T> = false; }
    } mark;
    instance<T> = new T();
    Register([] {
        delete instance<T>;
        instance<T> = nullptr;
    });
    return *instance<T>;
}
}  // namespace Services

template <class T>
T& Service() {
    return Services::instance<T> ? *Services::instance<T> : Services::Create<T>();
}

// The service if it exists now; for destructors, which must not make one.
template <class T>
T* ServiceIfMade() {
    return Services::instance<T>;
}
