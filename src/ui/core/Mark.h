// A scope guard that sets a flag to true, and to false at the end of the scope, even if an exception ends it.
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
