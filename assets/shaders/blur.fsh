// Mixes each pixel with its neighbours, the nearer the stronger.
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif

uniform sampler2D u_texture;
uniform vec2 resolution;        // the picture's size in pixels
uniform float blurRadius;       // how far the neighbours reach, in pixels
uniform float sampleNum;        // steps to each side of the square that is looked at

varying vec4 v_color;
varying vec2 v_texCoord;

void main()
{
    vec4 sum = texture2D(u_texture, v_texCoord);
    float weights = 1.0;
    if (blurRadius > 0.0 && sampleNum > 1.0) {
        float stride = 2.0 * blurRadius / sampleNum;
        // The bounds of a loop must be constant: 32 steps at most.
        for (int column = 0; column < 32; ++column) {
            float x = -blurRadius + (float(column) + 0.5) * stride;
            if (x >= blurRadius)
                break;
            for (int row = 0; row < 32; ++row) {
                float y = -blurRadius + (float(row) + 0.5) * stride;
                if (y >= blurRadius)
                    break;
                float weight = (blurRadius - abs(x)) * (blurRadius - abs(y)) / (blurRadius * blurRadius);
                sum += texture2D(u_texture, v_texCoord + vec2(x, y) / resolution) * weight;
                weights += weight;
            }
        }
    }
    gl_FragColor = v_color * sum / weights;
}
