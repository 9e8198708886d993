using Shared.Platform.Service;

namespace Shared.App.Rpc;

/// <summary>Wraps the server's answers in the messages that clients expect.</summary>
public static class RpcResponse
{
    extension(IResponse response)
    {
        public void ReplyVoid() => response.Reply(new VoidMessage());
        public void ReplyBool(bool value) => response.Reply(new BoolMessage(value));
        public void ReplyString(string value) => response.Reply(new StringMessage(value));

        /// <summary>Answers with the error's message, and logs the error.</summary>
        public void ReplyError(Exception value) => response.Reply(new ErrorMessage(value));
    }
}
