#pragma once
#include "engine/base/Tracked.h"
#include <memory>
#include <vector>

namespace engine {

class HttpTransfer;

// Processes all HTTP requests, once a frame. The first request in a World makes the client. Requests that are not done
// when the World ends are aborted.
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
    std::vector<HttpTransfer*> m_ended; // transfers that ended in this frame, in the order in which they ended
};

}
