using Moxa.Engine.Drawing;
using Shared.Platform.Logger;

namespace Game.UI.Dialogs;

/// <summary>Loads pictures from the web.</summary>
public static class WebPicture
{
    private static readonly HttpClient _client = new() { MaxResponseContentBufferSize = 16 << 20 };

    /// <returns>Null if the picture can't be loaded, because a message can be read without it.</returns>
    public static async Task<Texture?> Load(string url)
    {
        try
        {
            var picture = await _client.GetByteArrayAsync(new Uri(url));
            return await Task.Run(() => Texture.Decode(url, picture));
        }
        catch (Exception e)
        {
            Log.Error(new IOException($"Texture loading: url:{url} => {e.Message}", e));
            return null;
        }
    }
}
