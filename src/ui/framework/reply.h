#pragma once

#include <string>

#include "metagame/framework/callback.h"
#include "metagame/framework/result.h"
#include "ui/framework/forward.h"

namespace ui {

// Makes a task of a client's two callbacks, so that nothing of the controller has to be handed out:
//
//     const Reply<> reply;
//     Provider().GearClient().RemoveGear(heroId, gearId, reply.Success(), reply.Failure());
//     co_await Call(reply.Task());
//
// T is what the success callback is given, where that is wanted.
template <class T = void>
class Reply {
public:
    auto Success() const {
        return metagame::Unguarded([source = source_]([[maybe_unused]] const auto&... data) {
            if constexpr (std::is_void_v<T>)
                source.SetValue();
            else
                source.SetValue(T(data...));
        });
    }
    // `message` is the key of what the player is told.
    metagame::FailureCallback Failure(std::string message = "error_generic_desc") const {
        return metagame::Unguarded(
            [source = source_, message](const std::string& code) { source.SetValue(metagame::Error(code, message)); });
    }
    engine::Task<metagame::Result<T>> Task() const { return source_.Task(); }

private:
    CompletionSource<metagame::Result<T>> source_;
};

}  // namespace ui
