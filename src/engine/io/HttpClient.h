#pragma once
#include "engine/base/Tracked.h"
#include <memory>
#include <vector>

namespace engine {

class HttpTransfer;

// Moves all requests on, once a frame. The world's first request makes it; those still in flight end with it.
class HttpClient : public Tracked {
public:
    HttpClient();
    ~HttpClient() override;

    void Add(std::shared_ptr<HttpTransfer> transfer) { m_transfers.push_back(std::move(transfer)); }

private:
    void Poll();
    void Exchange();
    void GiveRealTime();
    bool HasConnectionYoungerThan(double realSeconds) const;
    void RetireDone();

    void* m_multiHandle;
    std::vector<std::shared_ptr<HttpTransfer>> m_transfers;
    std::vector<HttpTransfer*> m_ended; // in this frame, in the order of their ending
};

}
