using Raylib_cs;

namespace DesktopTests;

/// <summary>Measures what a picture shows.</summary>
internal static class Pictures
{
    public static int CountColors(Image image)
    {
        var colors = new HashSet<Color>();
        for (var y = 0; y < image.Height; y++)
            for (var x = 0; x < image.Width; x++)
                colors.Add(Raylib.GetImageColor(image, x, y));
        return colors.Count;
    }

    /// <summary>The share of the picture's pixels whose colour fits, from 0 to 1.</summary>
    public static double Share(Image image, Predicate<Color> isSuch)
    {
        var count = 0;
        for (var y = 0; y < image.Height; y++)
            for (var x = 0; x < image.Width; x++)
                if (isSuch(Raylib.GetImageColor(image, x, y))) count++;
        return count / (double)(image.Width * image.Height);
    }
}
