namespace Bramblemane.Engine;

/// <summary>For classes whose short form in content is not simply one field after the other.</summary>
public interface IReadsContent
{
    void ReadContent(ContentNode node, ContentReader reader);
}
