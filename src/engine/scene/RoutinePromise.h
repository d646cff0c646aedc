// The coroutine machinery behind Routine.h; included by it.
#pragma once
