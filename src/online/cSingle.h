#pragma once
#include <memory>

// The one instance of a service, made when it is first asked for. The program lets go of it before its display ends.
template<class Service> class cSingle {
public:
    static Service& GetInstance() {
        if (!sInstance) sInstance.reset(new Service);
        return *sInstance;
    }
    static bool Exists() { return bool(sInstance); }
    static void End() { sInstance.reset(); }
protected:
    cSingle() = default;
private:
    static inline std::unique_ptr<Service> sInstance;
};
