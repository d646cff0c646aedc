// Sets a flag for the length of a scope: however the work ends, the flag goes down.
#pragma once

namespace Lumora {

class Mark {
public:
    explicit Mark(bool& flag) : flag_(flag) { flag_ = true; }
    ~Mark() { flag_ = false; }
    Mark(const Mark&) = delete;
    Mark& operator=(const Mark&) = delete;

private:
    bool& flag_;
};

}  // namespace Lumora
