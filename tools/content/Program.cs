namespace Moxa.Content;

public static class Program
{
    public static void Main() => Console.WriteLine("content");
}
